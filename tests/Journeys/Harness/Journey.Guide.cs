using Avalonia.Controls;
using Velmora.Game.Tutorial;

namespace Velmora.Tests;

// What the tutorial shows the player.
public sealed partial class Journey
{
    public ViewFtue? Overlay => Seen<ViewFtue>().FirstOrDefault();

    /// <summary>What the tutorial's hand points at; none while no hand can be seen.</summary>
    public Control? PointedAt => Overlay?.PointedAt;

    /// <summary>Waits for the hand, and presses where its finger is.</summary>
    public async Task FollowHand()
    {
        await Until(() => PointedAt != null, "see the hand point at something");
        Window.UpdateLayout();
        await Step();
        var hand = Overlay!.FindControl<FtuePointer>("Hand")!;
        await Touch(Avalonia.VisualExtensions.TranslatePoint(hand, hand.TipPosition, Boards)!.Value);
    }
}

using Avalonia.Controls;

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

/// <summary>For journeys that try a few actions of their own.</summary>
public static class Rehearsal
{
    /// <summary>A script of one step, which <see cref="Begin"/> starts.</summary>
    public static string Of(string actions) =>
        $"""<FtueAsset><ShowBrisaDynamicDialogTrigger CheckIfFtueIsCompleted="false" DontSave="true"><FtueComponent Guid="1">{actions}</FtueComponent></ShowBrisaDynamicDialogTrigger></FtueAsset>""";

    /// <summary>Waits for a press on each of these targets in turn, and for no other.</summary>
    public static string Presses(params string[] targets) =>
        string.Concat(targets.Select((target, index) => $"""<WaitForButtonClicked Guid="{10 + index}" Target="{target}" BlockInput="true" HideBrisaDialog="true" />"""));

    public static async Task Begin(this Journey player)
    {
        await player.Until(() => player.Get<DynamicFtueService>().IsReady, "be known to the tutorial");
        player.Get<Bus>().Publish(new ShowBrisaDynamicDialogEvent(IsLastOne: false));
        await player.Pass(0.1);
    }

    public static bool IsLed(this Journey player) => player.Get<DynamicFtueService>().IsActive;

    public static Task SeeStepEnd(this Journey player, double seconds = 2) => player.Until(() => !player.IsLed(), "come to the step's end", seconds);
}

using Avalonia.Media;
using Velmora.Game.Framework;

namespace Velmora.Game.TalentScout;

/// <summary>Tells the sender of a gift who has taken it, over whatever screen he is on.</summary>
public partial class TalentScoutToastNotificationView : VelmoraBaseView
{
    const double SecondsShown = 2;

    [Inject] readonly Frames _frames = null!;

    public TalentScoutToastNotificationView() => InitializeComponent();

    /// <summary>Ends when the toast has left.</summary>
    public async Task ShowTaskAsync(string claimerName, IImage? picture, int points)
    {
        Claimer.Initialize(new(picture, claimerName));
        (Points.Text, Note.IsVisible) = ($"+{points}", true);
        UpdateLayout();
        Animator.Set("told", true);
        await _frames.Delay(Durations.Move.TotalSeconds + SecondsShown);
        Animator.Set("told", false);
        await Animator.PlayAsync("outro", Durations.Move);
        Note.IsVisible = false;
    }
}

using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>Lies over the season's screen while the player decides something, and comes and goes by itself.</summary>
public abstract class SeasonPanel : UserControl
{
    [Inject] readonly Frames _frames = null!;

    bool _isShown;

    protected SeasonPanel() => (IsVisible, ClipToBounds) = (false, false);

    protected Animator Animator => field ??= new(this, _frames);

    /// <summary>The parts rise one after the other. At first a press decides nothing: it was meant to hurry the match.</summary>
    protected async Task Appear(params Control[] parts)
    {
        (_isShown, IsVisible) = (true, true);
        UpdateLayout();
        foreach (var part in parts) part.IgnorePresses(_frames, Presses.Hurry);
        await Animator.PlayAsync("fade", Durations.Reveal, share =>
        {
            Opacity = share.Share(0, 0.3);
            foreach (var (place, part) in parts.Index())
            {
                var own = share.Staggered(place, parts.Length);
                part.Pose(y: 120 * (1 - own.Land(0, 1)), opacity: own.Share(0, 0.5));
            }
        }, _frames);
    }

    /// <summary>False when it was leaving already: a second press answers nothing.</summary>
    protected bool Disappear()
    {
        if (!_isShown) return false;
        _isShown = false;
        Detached.Run(async () =>
        {
            await Animator.PlayAsync("fade", Durations.Quick, share => Opacity = _isShown ? Opacity : 1 - share, _frames);
            IsVisible = _isShown;
        });
        return true;
    }
}

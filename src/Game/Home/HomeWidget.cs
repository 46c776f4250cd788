using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Home;

/// <summary>
/// A tile of the home screen. It comes in once whenever it is shown, and may stay locked until the club has reached a level: then it opens before the player's eyes.
/// </summary>
public class HomeWidget : UserControl, IInjected
{
    /// <summary>Seconds that a tile is still seen locked before it opens.</summary>
    const double UnlockedDelay = 0.5;

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly Frames _frames = null!;

    bool _inPlayed;
    bool _playUnlock;

    /// <summary>What must be open for the player; a tile without one is never locked.</summary>
    public EFeature Feature { get; set; }

    public bool IsActive
    {
        get => IsVisible;
        set
        {
            IsVisible = value;
            if (!value) _inPlayed = false;
        }
    }

    protected Animator Animator { get; private set; } = null!;

    public void OnInjected() => Animator = new(this, _frames);

    /// <summary>Takes over what the player has reached. Derived tiles fill in their content after it.</summary>
    public virtual void Init()
    {
        var isLocked = Feature != EFeature.None && !_player.IsFeatureUnlocked(Feature);
        // kept when the tile is filled again before it could open
        _playUnlock |= _player.ShouldPlayFeatureUnlocked(Feature);
        _player.UpdateLastUnlockedState(Feature);
        IsEnabled = !isLocked;
        Animator.Set("locked", isLocked || _playUnlock);
    }

    public async Task PlayIn()
    {
        if (!IsActive || _inPlayed) return;
        _inPlayed = true;
        await Animator.PlayAsync("arriving", Durations.Reveal);
        if (!_playUnlock) return;
        await _frames.Delay(UnlockedDelay, this.LifetimeToken());
        _playUnlock = false;
        Animator.Set("locked", false);
        await Animator.PlayAsync("unlocking", Durations.Feast);
    }
}

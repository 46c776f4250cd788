using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Home;

/// <summary>A tile has come or gone while the player is at home.</summary>
public readonly record struct OnContainerUpdateRequested;

/// <summary>
/// A tile of the home screen. It comes in once whenever it is shown, and may stay locked until the club has reached a level: then it opens before the player's eyes.
/// Its looks are in HomeWidgetLook.axaml.
/// </summary>
public class HomeWidget : UserControl, IInjected
{
    /// <summary>Seconds that a tile is still seen locked before it opens.</summary>
    const double UnlockedDelay = 0.5;

    public static readonly StyledProperty<string?> LockTextProperty = AvaloniaProperty.Register<HomeWidget, string?>(nameof(LockText));
    public static readonly StyledProperty<string?> AssistantTextProperty = AvaloniaProperty.Register<HomeWidget, string?>(nameof(AssistantText));

    static readonly TimeSpan AssistantTime = TimeSpan.FromSeconds(1);

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    bool _playUnlock;

    public HomeWidget()
    {
        // the tile's own button takes the press for itself
        AddHandler(PointerPressedEvent, (_, _) => OnPointerDown(), RoutingStrategies.Tunnel);
        AddHandler(PointerReleasedEvent, (_, _) => OnPointerUp(), RoutingStrategies.Tunnel);
    }

    /// <summary>What must be open for the player; a tile without one is never locked.</summary>
    public EFeature Feature { get; set; }

    /// <summary>What opens the tile; it stands under the lock.</summary>
    public string? LockText { get => GetValue(LockTextProperty); set => SetValue(LockTextProperty, value); }

    /// <summary>What the assistant's bubble says; a tile without it has no bubble.</summary>
    public string? AssistantText { get => GetValue(AssistantTextProperty); set => SetValue(AssistantTextProperty, value); }

    protected override Type StyleKeyOverride => typeof(HomeWidget);

    /// <summary>An active tile has its place, but is only seen after <see cref="PlayIn"/>.</summary>
    public bool IsActive
    {
        get => IsVisible;
        set
        {
            IsVisible = value;
            if (!value) Classes.Remove("in");
        }
    }

    protected Animator Animator { get; private set; } = null!;

    /// <summary>A locked tile doesn't give way to a press. It may answer with its bubble.</summary>
    protected bool IsLocked => Feature != EFeature.None && !_player.IsFeatureUnlocked(Feature);

    public void OnInjected() => Animator = new(this, _frames);

    /// <summary>Takes over what the player has reached. Derived tiles fill in their content after it.</summary>
    public virtual void Init()
    {
        // kept when the tile is filled again before it could open
        _playUnlock |= _player.ShouldPlayFeatureUnlocked(Feature);
        _player.UpdateLastUnlockedState(Feature);
        Animator.Set("locked", IsLocked || _playUnlock);
    }

    public async Task PlayIn()
    {
        if (!IsActive || Classes.Contains("in")) return;
        Animator.Set("in", true);
        await Animator.PlayAsync("arriving", Durations.Reveal);
        await OnArrived();
    }

    public void RequestContainerUpdate() => _bus.Publish(new OnContainerUpdateRequested());

    /// <summary>Asked again while it speaks, the bubble begins anew.</summary>
    public void ShowAssistant()
    {
        if (AssistantText != null) Detached.Run(() => Animator.PlayAsync("messaging", AssistantTime));
    }

    protected virtual async Task OnArrived()
    {
        if (!_playUnlock) return;
        await _frames.Delay(UnlockedDelay, this.LifetimeToken());
        _playUnlock = false;
        Animator.Set("locked", false);
        await Animator.PlayAsync("unlocking", Durations.Feast);
    }

    void OnPointerDown() => Animator.Set("held", !IsLocked);

    void OnPointerUp()
    {
        Animator.Set("held", false);
        if (!IsLocked) Detached.Run(() => Animator.PlayAsync("selected", Durations.Move));
    }
}

/*
 * Lists the events of a match in two panels, one for each half, in the latest-first order that
 * KeyEventHalves gives. Initializing keeps the way on and fills the panels with rows; opening
 * hides the top bar and starts the ambient loop. Closing stops the loop, lets go of the callback
 * and has the scoreboard view destroyed.
 */
using Avalonia.Controls;
using Velmora.Game.Framework;
using Velmora.Game.Matches;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <param name="KeyEventsData">In the order of the match.</param>
public sealed record KeyEventsViewArgs(IReadOnlyList<KeyEventData> KeyEventsData, Func<Task> OnContinue);

/// <summary>The match once more, from the final whistle back to the kick-off.</summary>
public partial class KeyEventsView : VelmoraBaseView<KeyEventsViewArgs>
{
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    Func<Task>? _onContinue;

    public KeyEventsView()
    {
        InitializeComponent();
        // The callback is looked up at the click, so a press after closing finds null and does
        // nothing.
        Continue.Click += (_, _) => Detached.Run(() => Continue.WhileBusy(() => _onContinue?.Invoke() ?? Task.CompletedTask));
    }

    protected override Task OnInitializeAsync(KeyEventsViewArgs args, CancellationToken token)
    {
        _onContinue = args.OnContinue;
        EngineLog.Log("KeyEventsView PopulateEvents");
        var halves = KeyEventHalves.Of(args.KeyEventsData);
        Populate(FirstHalf, halves.First);
        Populate(SecondHalf, halves.Second);
        EngineLog.Log("KeyEventsView PopulateEvents finished");
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        // Borrow runs now and only its Dispose waits for the close token, so the bar stays hidden
        // until the view closes.
        CloseCancellationToken.Register(_bars.TopBarVisibility.Borrow(false).Dispose);
        _sounds.Post("AUE_POSTMATCH_KEYEVENTS_ANIMATEDSEQUENCE_AMBIENT_LOOP_START");
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _onContinue = null;
        // Closing doesn't wait for the scoreboard to go.
        Detached.Run(() => _views.DestroyViewAsync(EViewKey.Scoreboard, isInstant: true));
        _sounds.Post("AUE_POSTMATCH_KEYEVENTS_ANIMATEDSEQUENCE_AMBIENT_LOOP_STOP");
        return base.OnCloseAsync(isInstant, token);
    }

    void Populate(Panel half, IEnumerable<KeyEventData> events)
    {
        // The loop runs over a copy, so that a row may leave Children while it is destroyed.
        foreach (var row in half.Children.ToList()) row.Destroy();
        half.Children.AddRange(events.Select(keyEvent => new KeyEventRow(keyEvent, _instantiator)));
    }
}

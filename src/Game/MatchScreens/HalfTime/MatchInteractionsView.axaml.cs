/*
 * Lets the player lean the best card towards attack or defence before the second half. Drag, arrow
 * keys and the neutral button all end in Choose, which bars further input, reports the choice and
 * plays the card out. Until then _preview holds the side in view and _pull the card's place from
 * -1 to 1. BackToMatch is the one way out, for the choice, the leave button and the clock alike,
 * and _finished lets it through once.
 */
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Velmora.Game.Analytics;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Matches;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;
using Velmora.Game.UI;
using Keys = Avalonia.Input.Key;

namespace Velmora.Game.MatchScreens;

/// <summary>
/// The choice at the end of half time: the best card is pulled towards attack or defence, or led there with the arrow keys. It is shown and told to
/// analytics; the match is played as it would have been.
/// </summary>
public partial class MatchInteractionsView : VelmoraBaseView
{
    const int Boost = 5;

    /// <summary>A full pull, as a part of the screen's width; and the part of a full pull that still means nothing.</summary>
    const double FullPull = 0.3, DeadZone = 0.2;

    const double LeanLength = 0.2, ChoiceLength = 0.9;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SquadService _squads = null!;
    [Inject] readonly ShortMatchService _match = null!;
    [Inject] readonly IAnalyticsService _analytics = null!;

    readonly ClipTrack _countdown = new(), _card = new();
    /// <summary>
    /// The squad's real values. Each preview is counted from them, so boosts don't pile up.
    /// </summary>
    int _baseAttack, _baseDefense;
    EHalfTimeChoice _preview;
    double _pull;
    bool _holding, _isChosen, _finished;

    public MatchInteractionsView() => InitializeComponent();

    /// <summary>Runs once, when the view is done.</summary>
    public Action? OnBackToMatch { get; set; }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        Scoreline.Init(ScorelineSide.Of(_match, _player));
        ShowSquad(_squads.GetSquadTeamStats());
        _countdown.Play(this, CountDown);
        return base.OnOpenAsync(token);
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        // While the pointer holds the card the keys would fight it for the same place.
        if (_isChosen || _holding) return;
        // One key press is one step: from Defend, Right leads to Neutral and only the next to
        // Attack. Enter and Space count only when this view itself is the source, so that a
        // focused button keeps its own press.
        if (e.Key is Keys.Left or Keys.Right) Lean((EHalfTimeChoice)Math.Clamp((int)_preview + (e.Key == Keys.Left ? -1 : 1), -1, 1));
        else if (e.Key is Keys.Enter or Keys.Space && e.Source == this && _preview != EHalfTimeChoice.Neutral) Choose(_preview);
        else return;
        e.Handled = true;
    }

    void ShowSquad(SquadTeamStats team)
    {
        Attack.Set(_baseAttack = team.TeamAtk);
        Defense.Set(_baseDefense = team.TeamDef);
        Possession.Set(team.TeamPos);
        Pressing.Set(team.TeamPre);
        Overall.Set(team.TeamOvr);
        Traits.Set(_squads.GetTraits());
        // Entries without a card are left out; with none at all the big card stays empty.
        if (_squads.GetSquadRosterEntry().Select(entry => entry.FootballerData?.CardData).OfType<CardData>().MaxBy(card => card.OverallRating) is { } best)
            BigCard.CreateCard(new UserFootballer { CardData = best }, GameConstants.Cards.BEAUTY_CARD, showCollectionIcon: true).HideStaminaInjuryGauges();
    }

    async Task CountDown(CancellationToken token)
    {
        var clock = new HalfTimeClock(_match, _frames);
        ShowTime(clock.SecondsLeft);
        await clock.RunOut(() =>
        {
            // The last ticks, 3 to 0, have sounds of their own; the rest, below zero too, share
            // one.
            _sounds.Post(clock.SecondsLeft switch { 0 => "AUE_UI_MATCH_TIMER_0", 1 or 2 or 3 => $"AUE_UI_MATCH_TIMER_MINUS{clock.SecondsLeft}", _ => "AUE_UI_MATCH_TIMER_START" });
            ShowTime(clock.SecondsLeft);
        }, token);
        BackToMatch();
    }

    /// <summary>
    /// 75 seconds read "1:15"; zero and less read "0:00".
    /// </summary>
    void ShowTime(int seconds) => Countdown.Text = seconds < 1 ? "0:00" : $"{seconds / 60}:{seconds % 60:00}";

    void StartHold(object? sender, PointerPressedEventArgs e)
    {
        if (_isChosen || !e.Properties.IsLeftButtonPressed) return;
        _holding = true;
        // A lean still running would go on moving the card under the pointer.
        _card.Stop();
        OnDrag(sender, e);
    }

    void OnDrag(object? sender, PointerEventArgs e)
    {
        if (!_holding) return;
        // Measured from the middle of the view: at 65% of the width the pull is 0.15 / 0.3 = 0.5,
        // which means attack. At 55% it is about 0.17, inside the dead zone: the card moves, but
        // the preview stays neutral.
        var x = (e.GetPosition(this).X / Bounds.Width - 0.5) / FullPull;
        ShowPull(Math.Clamp(x, -1, 1));
        Preview(x > DeadZone ? EHalfTimeChoice.Attack : x < -DeadZone ? EHalfTimeChoice.Defend : EHalfTimeChoice.Neutral);
    }

    void OnRelease(object? sender, PointerReleasedEventArgs e)
    {
        // Choose clears _holding, so a loss of capture that follows the release finds nothing to
        // let go.
        if (_holding && _preview != EHalfTimeChoice.Neutral) Choose(_preview);
        else LetGo();
    }

    void OnDragLost(object? sender, PointerCaptureLostEventArgs e) => LetGo();

    void OnNeutral(object? sender, RoutedEventArgs e) => Choose(EHalfTimeChoice.Neutral);

    void OnLeave(object? sender, RoutedEventArgs e) => BackToMatch();

    /// <summary>Nothing is chosen: the card swings back.</summary>
    void LetGo()
    {
        if (!_holding) return;
        _holding = false;
        Lean(EHalfTimeChoice.Neutral);
    }

    void Lean(EHalfTimeChoice choice)
    {
        // The preview changes before the card has moved, so a quick second key press steps on from
        // the new side.
        Preview(choice);
        var from = _pull;
        _card.Play(this, token => _frames.PlayClip(LeanLength, time => ShowPull(double.Lerp(from, (int)choice, time.Arrive(0, LeanLength))), token));
    }

    /// <summary>The card makes way for the side to which it is pulled only a little, so that the side can still be read.</summary>
    void ShowPull(double pull, double drop = 0)
    {
        _pull = pull;
        // A full pull to attack puts the card 70 to the right at scale 0.88, attack at 1.1 and
        // defence at opacity 0.4. The drop, used only after a choice, then sinks and fades the
        // card and brings attack to 1.2.
        Hero.Pose(70 * pull, 60 * drop, 1 - 0.12 * Math.Abs(pull) - 0.2 * drop, 6 * pull, 1 - drop);
        DefendSide.Pose(scale: 1 + 0.1 * Math.Max(0, -pull) * (1 + drop), opacity: 1 - 0.6 * Math.Max(0, pull));
        AttackSide.Pose(scale: 1 + 0.1 * Math.Max(0, pull) * (1 + drop), opacity: 1 - 0.6 * Math.Max(0, -pull));
    }

    void Preview(EHalfTimeChoice choice)
    {
        // A drag calls this on each move; without the check the sound would start again each time.
        if (choice == _preview) return;
        _preview = choice;
        _sounds.Post($"AUE_UI_MATCH_CHOICE_{choice.ToString().ToUpperInvariant()}");
        DefendSide.Classes.Set("held", choice == EHalfTimeChoice.Defend);
        AttackSide.Classes.Set("held", choice == EHalfTimeChoice.Attack);
        CardBoosts.Opacity = Math.Abs((int)choice);
        // What one stat gains the other loses: attack 70 and defence 68 preview as 75 and 63 for
        // Attack. Neutral brings both back.
        ShowBoost(Attack, CardAttack, _baseAttack, Boost * (int)choice);
        ShowBoost(Defense, CardDefense, _baseDefense, -Boost * (int)choice);
    }

    static void ShowBoost(SquadStat stat, TextBlock onCard, int value, int boost)
    {
        stat.Preview(value + boost, isMainValueSwap: true, isAffecting: true);
        onCard.Text = boost == 0 ? "" : boost.ToString("+0;-0");
        onCard.Classes.Set("positive", boost > 0);
    }

    void Choose(EHalfTimeChoice choice)
    {
        // The first choice stands, so analytics hears of one at most.
        if (_isChosen) return;
        (_isChosen, _holding) = (true, false);
        Preview(choice);
        _analytics.SendProductAnalyticsEvent(AnalyticsEvents.MatchInteractionsChosen(choice.ToString().ToLowerInvariant()));
        var from = _pull;
        // The card reaches its side after 0.2 seconds, rests, and drops from 0.5 to 0.9, when the
        // view ends. The clock still runs meanwhile and may end it sooner.
        _card.Play(this, token => _frames.PlayClip(
            ChoiceLength, time => ShowPull(double.Lerp(from, (int)choice, time.Arrive(0, LeanLength)), time.Share(0.5, ChoiceLength)), token, (ChoiceLength, BackToMatch)));
        if (choice == EHalfTimeChoice.Neutral)
        {
            // Neutral has nothing to show off and leaves at once; _finished swallows the call at
            // the end of the clip.
            BackToMatch();
            return;
        }
        _sounds.Post("AUE_UI_MATCH_CHOICE_SELECT");
        BigCard.Card?.StartCardShineAnim();
    }

    void BackToMatch()
    {
        // The clock, the clip and the buttons can all arrive here, but OnBackToMatch must run
        // once. Setting _isChosen as well keeps a late drag or key from choosing after the end.
        if (_finished) return;
        (_finished, _isChosen, _holding) = (true, true, false);
        _countdown.Stop();
        OnBackToMatch?.Invoke();
    }
}

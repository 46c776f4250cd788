/*
 * Fills the top bar over a pitch with the player's team numbers or the opponent's club. WireSquad
 * connects the presses, ListenForSquad the bus messages, whose subscriptions are kept in
 * _subscriptions. OnBarState prepares the face for a Team layout and starts the stamina fetch,
 * while OnStats takes the numbers that a screen sends, either settled or as a preview.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.UI;

/// <summary>The bar's face over a pitch: the numbers of the player's eleven, or who the opponent is.</summary>
public partial class TopBarView
{
    /// <summary>Where a versus event's tokens fly.</summary>
    public Control CurrentEventPnl => EventPanel;

    public StatsComponent StatsComponent => Stats;

    /// <summary>
    /// The "or" belongs to the pattern, so the experiment must be enabled for both layouts.
    /// </summary>
    bool ShowsStamina => _player.Experiments.StaminaEnabled && _bars.TopBarState.Value is BarsState.Squad or BarsState.HalfTimeSubstitution;

    public void ForceStaminaButtonInteractivity(bool canPress) => Stats.Stamina.IsHitTestVisible = canPress;

    /// <summary>The pictures of the side that the player has chosen in the versus event.</summary>
    public void SetCurrentEventImages()
    {
        // Without an active event the pictures stay as they were.
        if (_versusEvent.GetActiveEventConfig() is { } edition) (EventFace.Source, EventText.Source) = (edition.FaceOf(_versusEvent.TeamSide), edition.LetteringOf(_versusEvent.TeamSide));
    }

    /// <summary>Presents one side before a match.</summary>
    public void UpdateInfo(ESquadType side)
    {
        var isOpponent = side == ESquadType.Opponent;
        (Opponent.IsVisible, Stats.IsVisible) = (isOpponent, !isOpponent);
        if (isOpponent)
        {
            // The squad may be missing: crest and name are then empty and the default picture
            // stands in. The overall comes from the squad service instead.
            var squad = _player.GetOpponentSquad();
            OpponentClub.Show(squad?.ClubCrest, squad?.SquadClubInfo?.Name, squad?.Profile ?? _player.DefaultProfilePicture);
            OpponentOverall.Text = _squadService.GetOpponentSquadOverall().ToString();
        }
        else
        {
            Stats.ShowOwner(true);
            Stats.ShowSquad();
        }
    }

    void WireSquad()
    {
        _bars.TopBarTraitsButtonGO = Stats.TraitsButton;
        Stats.TraitsButton.Click += (_, _) => _bus.Publish(new ToggleTraitsDrawer());
        Stats.OverallButton.Click += (_, _) => _bus.Publish(new OverallClickedEvent());
        Stats.Stamina.Click += (_, _) =>
        {
            if (ShowsStamina) _bus.Publish(new ShowHideStaminaOverlayEvent());
        };
    }

    void ListenForSquad()
    {
        _bus.Subscribe<PlayerSquadUpdatedEvent>(_ => ShowRenewedSquad()).AddTo(_subscriptions);
        _bus.Subscribe<RefillStaminaEvent>(_ => ShowRenewedSquad()).AddTo(_subscriptions);
        _bus.Subscribe<UpdateTopBarStats>(OnStats).AddTo(_subscriptions);
        _bus.Subscribe<LeagueBoostEvent>(Stats.ApplyTacticBoostAnim).AddTo(_subscriptions);
        _bus.Subscribe<PreMatchShowSquadEvent>(shown => UpdateInfo(shown.SquadType)).AddTo(_subscriptions);
    }

    /// <summary>
    /// Other layouts return at once and change nothing. A Team layout begins with the player's
    /// side, which takes away an opponent that UpdateInfo had presented.
    /// </summary>
    void OnBarState(BarsState state)
    {
        if (GetLayout(state) != TopBarLayout.Team) return;
        (Opponent.IsVisible, Stats.IsVisible) = (false, true);
        Stats.ShowOwner(state == BarsState.PreMatch);
        Stats.TitleText.SetTerm(_states.CurrentStateRp.CurrentValue == EGameState.QuickMatch ? "Leagues/Menu/Eleven" : "SquadsMenu/Title");
        Stats.Stamina.IsVisible = ShowsStamina;
        if (ShowsStamina) Detached.Run(FetchStamina);
    }

    /// <summary>
    /// Shows the stored stamina at once and corrects it when the fetched squad arrives.
    /// </summary>
    async Task FetchStamina()
    {
        ShowStamina(_player.GetPlayerSquad());
        var squad = await _player.FetchAndCachePlayerSquad();
        ShowStamina(squad);
        // The conditions are read again because the player may have left or opened the inspector
        // during the fetch. Only MidLow itself sends the message, not the other thresholds.
        if (ShowsStamina && !_inspector.IsOpen && squad?.TeamStaminaThreshold == StaminaThreshold.MidLow) _bus.Publish(new MidLowStaminaEvent());
    }

    void ShowStamina(UserSquad? squad)
    {
        // With no squad the gauge keeps its last value.
        if (squad != null) Stats.Stamina.SetValueAndThreshold(squad.TeamStaminaPercentage, squad.TeamStaminaThreshold);
    }

    /// <summary>Over a pitch the numbers are the screen's to tell: it may be showing a change.</summary>
    void ShowRenewedSquad()
    {
        if (GetLayout(_bars.TopBarState.Value) == TopBarLayout.Team) ShowStamina(_player.GetPlayerSquad());
        else Stats.ShowSquad();
    }

    void OnStats(UpdateTopBarStats update)
    {
        // Settled numbers replace the base that later previews are compared with; a preview leaves
        // that base alone.
        if (!update.IsChange)
        {
            Stats.SetStats(update.Stats, update.NbrActiveTraits, update.IsAffectingStat);
            return;
        }
        // The balance counts directions, not sizes: attack up 5 and defence down 1 give 1 - 1 = 0
        // and no sound, while two rises and one fall give 1 and the rising sound.
        var (balance, movesOverall) = Stats.ChangeStats(update);
        // Set before the post below, so that the sound is played with the switch of this change.
        _sounds.SetState(AudioIds.SWITCHES.AUDIOSWITCH_OVRTYPE, movesOverall ? "MAIN" : "MINOR");
        var isHeard = _bars.TabBarState.Value is BarsState.Squad or BarsState.Leagues && !_squadService.IsTraitDrawerOpen && !_inspector.IsOpen;
        if (isHeard && balance != 0) _sounds.Post(balance > 0 ? "AUE_UI_SUBS_OVR_INCREMENT" : "AUE_UI_SUBS_OVR_DECREMENT");
    }
}

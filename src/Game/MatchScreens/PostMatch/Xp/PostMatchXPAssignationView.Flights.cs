/*
 * Gives each card on the pitch a gauge and then hands out the XP, card by card. BuildPitchContent
 * must run before SendXpToCards, which takes the gauges from the shared dictionary; ClearPitch
 * empties it for the next run. A skip may come at any moment, so the flights ask for _isSkipped
 * again after each wait instead of once at the start.
 */
using Avalonia;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

// The cards on the pitch, and the XP on its way to them.
public partial class PostMatchXPAssignationView
{
    /// <summary>Flights in a second for the first card, and how many more for each next one.</summary>
    const double XP_ASSIGNATION_SPEED = 4, XP_ASSIGNATION_SPEED_INCREMENT = 0.2;

    readonly Dictionary<PitchCard, PostMatchXPGauge> _playerToXpGaugeLinkers = [];

    void ClearPitch()
    {
        foreach (var gauge in _playerToXpGaugeLinkers.Values) gauge.Destroy();
        _playerToXpGaugeLinkers.Clear();
        Pitch.ClearCardsOnPitch();
    }

    async Task BuildPitchContent(Task refresh, CancellationToken token)
    {
        await Pitch.LineUp();
        await refresh;
        // Neither of the two waits above takes the token, so a stopped run is caught here, before
        // it adds gauges to the cards.
        token.ThrowIfCancellationRequested();
        foreach (var card in Pitch.Cards)
        {
            var gauge = _playerToXpGaugeLinkers[card] = _instantiator.Instantiate<PostMatchXPGauge>();
            card.Children.Add(gauge);
            if (_distribution.CardList.Find(entry => entry.CardId == card.Card.CardData?.UserCardId) is { } entry) ShowBeforeGain(card.Card, gauge, entry);
        }
    }

    static void ShowBeforeGain(ICardComponent card, PostMatchXPGauge gauge, CardXpDistribution entry)
    {
        // The limits are those of the level in the entry; SendXpToCards later takes those of the
        // card's present level.
        var (_, minXP, maxXP) = entry.RequirementsAt(entry.Level);
        var data = card.CardData!;
        // The gauge takes the gain off the present XP itself: with 130 now and 50 gained it starts
        // from 80.
        gauge.SetStartingXP(card, entry.Earnings.BaseXp, minXP, maxXP);
        // the mark of a card that can get better comes with the XP that earns it
        if (data.Exp - entry.Earnings.BaseXp < maxXP) card.SetData(card.FootballerData!, showXpIcon: false);
    }

    /// <summary>After a skip the remaining cards get theirs together, without a flight.</summary>
    async Task SendXpToCards(CancellationToken token)
    {
        if (!_isSkipped) _sounds.Post("AUE_POSTMATCH_CARDSXP_DISTRIBUTION_RISER");
        var (speed, toGive) = (XP_ASSIGNATION_SPEED, _totalXPGained);
        foreach (var entry in _distribution.CardList)
        {
            // Stops at 0 if the cards get more than the ring holds: from 100, gains of 60, 30 and
            // 30 leave 40, 10 and 0.
            toGive = Math.Max(0, toGive - entry.Earnings.BaseXp);
            Radial.Show(toGive, _totalXPGained > 0 ? toGive / (double)_totalXPGained : 0);
            // The ring has already given this XP away, so the count stays right for the cards that
            // follow.
            if (FindCard(entry) is not { } card)
            {
                TinyLog.Error("ERROR : Could not find the card on pitch");
                continue;
            }
            if (entry.Earnings.BaseXp == 0) continue;
            var gauge = _playerToXpGaugeLinkers[card];
            if (!_isSkipped) await Fly(MiddleOf(gauge.XpGaugeTransform), speed, token);
            var (_, minXP, maxXP) = entry.RequirementsAt(card.Card.CardData!.Level);
            gauge.RefreshXP(minXP, maxXP);
            card.Card.ShowOrHideReadyForUpgradeIcon();
            // A flight lasts 1 / speed seconds: 0.25 for the first card that gains, 0.2 for the
            // sixth. Cards without a gain don't quicken it.
            speed += XP_ASSIGNATION_SPEED_INCREMENT;
        }
        FlyingXp.IsVisible = false;
    }

    async Task Fly(Point goal, double speed, CancellationToken token)
    {
        // Both ends are points within Particles, as MiddleOf gives them.
        var start = MiddleOf(Radial);
        FlyingXp.IsVisible = true;
        await Unskipped(1 / speed, share =>
        {
            var place = start + (goal - start) * share;
            FlyingXp.Pose(place.X, place.Y);
            if (!_isSkipped) Particles.Play(Bursts.Xp with { Count = 3, Speed = 240, Life = 0.4, Size = 64 }, place);
        }, token);
        // A skip in mid-flight leaves out the burst, the sound and the haptic, but the caller
        // still fills the gauge.
        if (_isSkipped) return;
        Particles.Play(Bursts.Xp, goal);
        _sounds.Post("AUE_POSTMATCH_CARDSXP_DISTRIBUTION");
        _haptics.PlayHaptic(AudrelHapticExtentions.HAPTICEVENTS.HAPTIC_POSTMATCH_CARDSXP_DISTRIBUTION);
    }

    PitchCard? FindCard(CardXpDistribution entry) => Pitch.Cards.FirstOrDefault(card => card.Card.CardData?.UserCardId == entry.CardId);
}

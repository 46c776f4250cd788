using Velmora.Game.Backend;
using Velmora.Game.DevTools;
using Velmora.Game.Matches;
using Velmora.Game.Squad;
using EventData = Velmora.Game.MatchScreens.ShortMatchExperienceEntryView.EventData;

namespace Velmora.Game.MatchScreens;

/// <summary>How a duel is staged: the chance counts up, then traits and skills come in and move it. The server has long decided the outcome.</summary>
public partial class ShortMatchExperienceView
{
    const int LeastIntensityForBonuses = 3;

    [Inject] readonly SquadService _squads = null!;

    async Task ShowProbabilityFlow(ShortMatchExperienceEntryView entry, EventData data, CancellationToken token)
    {
        if (Duel.Of(data, _match.CurrentMatchBonusPerCard) is { } duel)
        {
            CurrentState = ESequenceState.ProbabilityAndBonuses;
            await ProbabilityPanel.Show(duel, token);
            await Wait(Settings.DelayBeforePercentageReveal, token);
            ProbabilityPanel.PlayDiceRollAnimation();
            ShowStat(entry, duel.Home, isRaised: duel.Home.Bonus >= 1);
            ShowStat(entry, duel.Away, isRaised: duel.Away.Bonus >= 1);
            await ProbabilityPanel.PlayPercentageReveal(duel.Chance, token);
            await Wait(Settings.DelayAfterProbabilityShowMS, token);
            var pause = await ShowBonuses(entry, duel, token);
            ProbabilityPanel.StopDiceRollAnimation();
            await Wait(pause, token);
            ProbabilityPanel.Hide();
            Narration.FadeOut();
        }
        CurrentState = ESequenceState.FinalizeEntry;
    }

    /// <returns>The milliseconds for which the chance stands after them.</returns>
    async Task<int> ShowBonuses(ShortMatchExperienceEntryView entry, Duel duel, CancellationToken token)
    {
        if (duel.Intensity < LeastIntensityForBonuses) return Settings.DelayAfterProbabilityIntensityLessThanThreeMS;

        // both are chosen before the first is shown: they stay with the cards also when the rest is skipped
        var (home, away) = (SelectBonuses(duel.Home), SelectBonuses(duel.Away));
        await ShowBonus(entry, duel, duel.Home, home.Trait, home.Skill, token);
        await ShowBonus(entry, duel, duel.Away, away.Trait, away.Skill, token);
        return home.Trait != null || away.Trait != null ? Settings.DelayAfterProbabilityWithTraitsMS : Settings.DelayAfterProbabilityNoTraitsMS;
    }

    /// <summary>Once for each card and stat in a match; from then on they are part of the stat, and there is nothing to reveal.</summary>
    (MatchWebSocketMessages.TacticalTrait? Trait, Skill? Skill) SelectBonuses(DuelSide side)
    {
        var traits = (side.IsHome ? _player.GetPlayerSquad() : _player.GetOpponentSquad())?.Traits.ActiveTraits ?? [];
        var chosen = side.Bonuses.ContainsKey(side.Stat)
            ? null
            : side.Bonuses[side.Stat] = BonusSelection.Select(side.Stat, side.Card, traits, _player.TacticalTraitsCache, Settings.ActivateShowSkills);
        return (chosen?.Trait ?? (MatchCheats.UseRandomTraitsEnabled ? BonusSelection.MakeUpTrait(side.Stat, side.Card, traits) : null), chosen?.Skill);
    }

    async Task ShowBonus(ShortMatchExperienceEntryView entry, Duel duel, DuelSide side, MatchWebSocketMessages.TacticalTrait? trait, Skill? skill, CancellationToken token)
    {
        if (trait != null)
        {
            side.Bonus += trait.Effect.ModifierValue;
            if (_squads.TryGetTraitConfig(trait.TraitId, out var config))
            {
                await ProbabilityPanel.ShowTraitAsync(config, trait.Effect.ModifierValue, side.IsHome, UpdateStat, token);
                await Wait(Settings.DelayAfterTraitRevealMS, token);
            }
        }
        if (skill != null)
        {
            var points = BonusSelection.EffectsOn(skill, side.Stat, side.Card).Sum(effect => effect.Value);
            side.Bonus += points;
            await ProbabilityPanel.ShowSkillAsync(skill, points, side.IsHome, UpdateStat, token);
            await Wait(Settings.DelayAfterTraitRevealMS, token);
        }

        void UpdateStat()
        {
            ShowStat(entry, side, isRaised: true);
            entry.Shine(side.IsHome);
            var (chance, change) = (duel.Chance, duel.RevealChance());
            ProbabilityPanel.PlayBounceAnimation(() => ProbabilityPanel.SetProbability(chance, change));
        }
    }

    void ShowStat(ShortMatchExperienceEntryView entry, DuelSide side, bool isRaised)
    {
        var config = ShortMatchExperienceConfig.Instance!;
        entry.SetCardStat(side.IsHome, side.Value, side.Stat, isRaised ? config.PositiveColor : config.NeutralColor);
        ProbabilityPanel.SetStat(side);
    }
}

/*
 * Turns the state of the club into the guide's advice for a finished season. Advise loads the
 * rules from the catalogue, Look gathers the facts into an AdviceSituation, its Choose picks by
 * the rules, and their Tell makes the result.
 */
using Velmora.Game.Backend;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.Squad;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Seasons;

/// <summary>Looks at the club when a season is over, and finds the guide's advice.</summary>
public sealed class SeasonAdvisor(
    LeagueService leagues, PlayerManager player, SquadService squads, ShopService shop, DynamicFtueService tutorial, ContentCatalogue catalogue, Frames frames)
{
    public AdvicesResult Advise(SeasonData season)
    {
        var rules = catalogue.Load<EndOfSeasonPanelConfig>(nameof(EndOfSeasonPanelConfig)).Advices;
        return rules.Tell(Look(season).Choose(rules));
    }

    AdviceSituation Look(SeasonData season)
    {
        // Only the reserve is wanted here; whether the requirements are met is ignored.
        leagues.ReserveMeetTierRequirements(season.TierConfig.Id, out var reserve);
        // The tutorial's season counts only until the tutorial is complete. An offer must be for
        // this season's league and have a pack that can be bought, and the daily deals must not be
        // past their end; an end at this very moment still counts. Traits without a config are
        // dropped.
        return new(player.GetPlayerSquad(), season.TierConfig.TargetTeamOvr)
        {
            TutorialSeason = player.GetFtueCompletionStatus() ? null : tutorial.LastCompletedSeason,
            IsTargetedOfferActive = shop.LeaguePackOffers is { } offers && offers.LeagueId == season.LeagueId && offers.PacksList.Exists(pack => pack.CanPurchase)
                && !(shop.GetDailyDealsEndingTime() < frames.Clock.GetUtcNow().UtcDateTime),
            FittingReserve = reserve,
            BoostedTraits = [.. season.TierConfig.BoostTraitIds.Select(trait => trait.TraitId).Where(id => squads.TryGetTraitConfig(id, out _))],
            Coins = player.GetUserUserCurrency(CurrencyType.COINS),
            Gems = player.GetUserUserCurrency(CurrencyType.GEMS),
        };
    }
}

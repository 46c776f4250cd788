using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Leagues;

/// <summary>Tests the player's cards against what a tier asks for, and finds those that bring out its boosted traits.</summary>
public sealed partial class LeagueService
{
    List<UserFootballer> Reserve => _player.GetFootballerReserve(excludeActiveSquad: true);

    /// <param name="resultPlayers">A card stands here once for each requirement that it helps to meet.</param>
    public bool SquadMeetTierRequirements(int tierId, out List<UserFootballer> resultPlayers) => Meet(tierId, _player.GetFootballerSquad(), out resultPlayers, out _);

    /// <inheritdoc cref="SquadMeetTierRequirements"/>
    public bool ReserveMeetTierRequirements(int tierId, out List<UserFootballer> resultPlayers) => Meet(tierId, Reserve, out resultPlayers, out _);

    public bool CollectionMeetTierRequirement(int tierId, out int requirementMeetCount) => Meet(tierId, _player.UserFootballers, out _, out requirementMeetCount);

    /// <summary>The card counts for each of the tier's demands for cards.</summary>
    public bool PlayerMeetLeagueCardRequirement(int tierId, UserFootballer footballer) =>
        ExpectTier(tierId)?.Requirements.OfType<CardCountRequirement>().All(requirement => requirement.Matches(footballer.CardData)) == true;

    /// <summary>The leagues that want this card: in the player's tier there, or in the second, since a first one may ask for nothing.</summary>
    public IReadOnlyList<string> GetAllValidLeagueFlagCodes(UserFootballer footballer) =>
    [
        .. from league in Config.Leagues
           where league.Tiers.Count > 1 && league.CountryCode != GameConstants.League.FTUE_LEAGUE_COUNTRY_CODE
           let current = IsLeagueUnlocked(league) ? GetLeagueProgression(league.Id)?.CurrentTier : null
           where PlayerMeetLeagueCardRequirement(current is { } id && id != league.Tiers[0].Id ? id : league.Tiers[1].Id, footballer)
           select league.CountryCode,
    ];

    /// <summary>The leagues whose next tier waits for this one to be completed.</summary>
    public List<int> GetAllLeaguesIdWithUpgradeRequirementOfSpecificLeague(int tierId) =>
    [
        .. from progression in PlayerLeagueProgression.LeagueProgressions
           where GetTierConfig(progression.CurrentTier) is { } tier && Config.TryFindTierConfig(progression.Id, tier.TierNumber + 1, out var next)
               && next.Requirements.OfType<CompletedTierRequirement>().Any(requirement => requirement.TierId == tierId)
           select progression.Id,
    ];

    /// <summary>Nothing when the server doesn't tell. It isn't asked for a tier that boosts none.</summary>
    public async Task<List<FootballersForTrait>?> GetActivatingFootballersForTraits(IReadOnlyCollection<BoostedTrait> traits) =>
        traits.Count == 0 ? null : (await _queries.Send(new GetActivatingFootballersForTraitsQuery(traits.Select(trait => trait.TraitId)))).Data;

    public List<UserFootballer> GetFootballersInReserveForTrait(IEnumerable<FootballersForTrait>? activating, int traitId) => Among(Reserve, activating, traitId);

    public List<UserFootballer> GetFootballersInSquadForTrait(IEnumerable<FootballersForTrait>? activating, int traitId) =>
        Among(_player.GetFootballerSquad(), activating, traitId);

    static List<UserFootballer> Among(List<UserFootballer> cards, IEnumerable<FootballersForTrait>? activating, int traitId) =>
    [
        .. (activating ?? []).Where(trait => trait.TraitId == traitId).SelectMany(trait => trait.FootballerIds ?? []).Distinct()
            .Join(cards, id => id, card => card.FootballerId, (_, card) => card),
    ];

    /// <summary>All requirements are tested, so that each knows its count.</summary>
    bool Meet(int tierId, IReadOnlyList<UserFootballer> cards, out List<UserFootballer> matching, out int met)
    {
        (matching, met) = ([], 0);
        if (ExpectTier(tierId) is not { } tier) return false;
        foreach (var requirement in tier.Requirements)
        {
            if (requirement.MeetRequirement(cards, out var matched)) met++;
            matching.AddRange(matched);
        }
        return met == tier.Requirements.Count;
    }

    LeagueTierConfig? ExpectTier(int tierId)
    {
        var tier = GetTierConfig(tierId);
        if (tier == null) TinyLog.Error($"Tier '{tierId}' not found in config");
        return tier;
    }
}

using Velmora.Server.Players;
using Velmora.Server.Squads;

namespace Velmora.Server.Matches;

/// <summary>All that a match knows of its opponent: a copy of names, standing and the eleven, rested and well.</summary>
public sealed record Rival(string Id, string Name, PlayerClub Club, int DivisionPoints, Squad Squad, List<OwnedCard> Cards)
{
    internal static Rival Of(Player player) => new(player.Id, player.Name, player.Club, player.DivisionPoints, player.DivisionSquad(),
        [.. SquadRules.Cards(player, player.DivisionSquad().Roster).Select(card => card with { Stamina = 100, StaminaAt = default, Injury = null })]);

    /// <summary>For the rules and answers that take a player.</summary>
    internal Player AsPlayer() => new() { Id = Id, Name = Name, Club = Club, Created = Squad.Created, Cards = Cards, Squads = [Squad] };

    internal Placed[] Lineup() => SquadRules.Lineup(AsPlayer(), Squad.Roster);
}

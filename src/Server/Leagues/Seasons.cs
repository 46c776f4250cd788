/*
 * Draws a season from dice keyed by player, tier, day and the season before it. One set of dice
 * yields the match ids, the opponents' order and their tactics in turn, so changing the order of
 * the draws changes the season.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Leagues;

/// <summary>Draws a season: the order of its opponents, and what they will try.</summary>
sealed class Seasons(World world, SecretDice chance)
{
    public Season Draw(Player player, League league, Tier tier, DateTimeOffset now)
    {
        // The first match id of the season being replaced tells apart two seasons drawn on the
        // same day; it is null when the player has none in this league.
        var last = player.Leagues.Find(entry => entry.League == league.Id)?.Season.Matches.FirstOrDefault()?.Id;
        var dice = chance.For($"{player.Id}/season/{tier.Id}/{Days.Of(now)}/{last}");
        var id = new Guid([.. Enumerable.Range(0, 16).Select(_ => (byte)dice.Below(256))]);
        // Runs only when Matches is filled, and must be enumerated just once, since each pass
        // would shuffle anew.
        var opponents = world.Opponents.Where(opponent => opponent.Tier == tier.Id).OrderBy(_ => dice.Next()).Take(league.Matches);
        var tactics = world.Ladder.Tactics;
        return new()
        {
            Begun = now,
            Matches = [.. opponents.Select((opponent, i) => new SeasonMatch($"{id:N}-{i}", opponent.Id))],
            Tactics =
            [
                .. from window in tactics.Windows
                   where world.HasTactics && tier.Number >= tactics.FromTier && window.Match < league.Matches
                   select new SeasonTactics(window.Match, window.Lasts, dice.Pick(tactics.Opponent).Name),
            ],
        };
    }
}

using System.Globalization;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Matches;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;
using Velmora.Server.Squads;

namespace Velmora.Server.Leagues;

/// <summary>Plays a season's match from kick-off to its end in one go, and settles it.</summary>
sealed class SeasonReferee(
    World world, LeagueWindows windows, LeagueClubs clubs, Teams teams, TeamRating rating, Demands demands, Settlement settlement, LeagueTracks tracks,
    MatchStore matches, SecretDice chance, Switches switches)
{
    /// <summary>A player gets the match that is next in one of his seasons, and those that he has played.</summary>
    public bool Admits(Player player, string id) => WhereNext(player, id) is not null || matches.Find(player.Id, id) is { League: not null };

    /// <summary>Only the first call decides and pays; each later one finds the same match.</summary>
    public Match Decide(Transaction transaction, Player player, string id)
    {
        if (WhereNext(player, id) is not { } entry)
            return matches.Get(player, id);
        if (!windows.IsOpen(world.League(entry.League), transaction.Now))
            throw new Refusal("This league rests until its event begins.", "league_closed");
        var (fixture, tier) = (entry.Season.Next!, world.League(entry.League).Tier(entry.Tier));
        var squad = player.Squads.Single(squad => squad.Id == entry.Squad);
        var (starters, opponent) = (Ready(player, squad, tier, entry.Season, transaction.Now), clubs.Get(fixture.Opponent));
        var match = new Match
        {
            Id = id,
            PlayerId = player.Id,
            League = entry.League,
            Started = transaction.Now,
            SquadId = squad.Id,
            SquadName = squad.Name,
            Starters = starters,
            Opponent = opponent,
            Handicap = rating.Of(opponent.Lineup()).Fresh.OverallRating - rating.Of(starters, tier).Fresh.OverallRating,
        };
        Play(match, Sides(entry.Season, tier, starters, opponent));

        fixture.Score = match.Score;
        tracks.Score(player, entry, world.Ladder.PointsFor(match.Score.Lead(home: true)));
        foreach (var reward in settlement.Settle(transaction, player, match))
            entry.Season.Paid[reward.Kind] = entry.Season.Paid.GetValueOrDefault(reward.Kind) + int.Parse(reward.Value, CultureInfo.InvariantCulture);
        matches.Add(match);
        return match;
    }

    /// <summary>For the season's next match: with the tier's traits, the free kick's boost, and what both sides have chosen to play.</summary>
    public (Team Home, Team Away) Sides(Season season, Tier tier, Placed[] starters, Rival opponent)
    {
        var (home, away) = (teams.Of(starters, tier), teams.Of(opponent.Lineup()));
        if (season.Boost is { } boost)
            home = home.With(world.Ladder.FreeKick.Boosts[boost]);
        foreach (var window in season.Tactics.Where(window => window.Match <= season.Played && season.Played < window.Match + window.Lasts))
        {
            home = home.With(Gives(world.Ladder.Tactics.Player, window.Player));
            away = away.With(Gives(world.Ladder.Tactics.Opponent, window.Opponent));
        }
        return (home, away);
    }

    static StatBoost Gives(Tactic[] tactics, string? name) => Array.Find(tactics, tactic => tactic.Name == name)?.Gives ?? new();

    static PlayerLeague? WhereNext(Player player, string id) => player.Leagues.Find(entry => entry.Season.Next?.Id == id);

    /// <summary>An injury doesn't keep a season from its end: home's Play leads straight into the last match.</summary>
    Placed[] Ready(Player player, Squad squad, Tier tier, Season season, DateTimeOffset now)
    {
        var lineup = SquadRules.ReadyLineup(player, squad, now, injuredMayPlay: season.Played == season.Matches.Count - 1);
        return (tier.Asks ?? []).All(ask => demands.IsMet(ask, lineup.Select(place => place.Card)))
            ? lineup
            : throw new Refusal("This tier asks for other cards.", "requirements_unmet");
    }

    void Play(Match match, (Team Home, Team Away) sides)
    {
        // the tutorial has no answer to an injury
        var injuryChance = world.HasInjuries && match.League != League.Tutorial && !switches.Match.SparesCards ? world.Economy.Injury.ChancePerMatch : 0;
        foreach (var (half, cues) in new[] { (1, switches.Match.FirstHalf), (2, switches.Match.SecondHalf) })
        {
            var dice = chance.For($"{match.Id}/{half}");
            match.Moments.AddRange(cues is null
                ? MatchEngine.Play(half, sides.Home, sides.Away, match.Moments, dice, injuryChance)
                : MatchEngine.Stage(half, sides.Home, sides.Away, match.Moments, dice, cues));
        }
    }
}

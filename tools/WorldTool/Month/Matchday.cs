using Velmora.Server.Content;
using Velmora.Server.Drills;
using Velmora.Server.Leagues;
using Velmora.Server.Matches;
using Velmora.Server.Players;
using Velmora.Server.Squads;

namespace Velmora.WorldTool;

/// <summary>A player's matches: whom he fields, and what he answers on the way.</summary>
sealed class Matchday(Visit visit)
{
    /// <summary>He buys a tactic when it costs no more than this share of what he has.</summary>
    const double SmallChange = 0.1;

    readonly Coach _coach = new(visit);

    Player Player => visit.Player;

    /// <returns>The league in which only points keep him from the next tier, or else where he does best; null if he can field an eleven in none.</returns>
    public int? ChooseLeague() => (
        from entry in Player.Leagues
        where entry.League != League.Tutorial
        let tier = TierOf(entry)
        let eleven = _coach.Eleven(tier.Asks)
        where _coach.CanPlay(eleven, tier.Asks)
        let lacks = visit.Get<Demands>().ToClimb(Player, entry).Where(demand => !demand.IsMet).ToLookup(demand => demand.Type is "UnlockedTier" or "PreviousSeasonPoints")
        orderby lacks[true].Any() descending, lacks[false].Any(), _coach.Overall(eleven) - tier.Overall descending
        select (int?)entry.League).FirstOrDefault();

    /// <summary>Plays the season that runs, or a new one, to its end, unless injuries leave him without an eleven.</summary>
    public void Season(int league)
    {
        var entry = LeagueOperations.Find(Player, league);
        var (tier, squad) = (TierOf(entry), Player.Squads.Single(squad => squad.Id == entry.Squad));
        visit.Ask<LeagueOperations>(leagues => leagues.Restart(visit.Transaction, Player, new(league)));
        Pick(squad, tier.Asks);
        while (entry.Season.Next is { } next && Prepare(squad, tier.Asks))
        {
            AnswerTactics(entry);
            visit.Ask<SeasonReferee>(referee => Count(referee.Decide(visit.Transaction, Player, next.Id)));
            if (entry.Season.FreeKick is null && entry.Season.Points >= visit.World.Ladder.FreeKick.FromPoints[tier.Number])
                TakeFreeKick(league);
        }
        visit.Day.Season = $"{visit.World.League(league).Text} {tier.Number}: {entry.Season.Points} points";
        visit.Claim();
    }

    public void ShortMatch()
    {
        var squad = Player.DivisionSquad();
        Pick(squad, null);
        if (!Prepare(squad, null))
            return;
        visit.Ask<MatchmakingOperations>(search => search.Search(visit.Transaction, Player, new(squad.Id)));
        var id = Player.MatchTicket!.Id;
        visit.Ask<MatchmakingOperations>(search => search.Poll(visit.Transaction, Player, new(id)));
        visit.Ask<MatchOperations>(match => match.HalfTimeActions(visit.Transaction, Player, new(id, [.. Substitutions(squad)])));
        Count(visit.Get<MatchStore>().Get(Player, id));
        visit.Claim();
    }

    Tier TierOf(PlayerLeague entry) => visit.World.League(entry.League).Tier(entry.Tier);

    void Pick(Squad squad, Ask[]? asks)
    {
        _coach.Heal(squad);
        if (_coach.Eleven(asks) is var eleven && _coach.CanPlay(eleven, asks))
            _coach.Field(squad, eleven);
    }

    /// <returns>Whether the squad can play.</returns>
    bool Prepare(Squad squad, Ask[]? asks)
    {
        bool IsHurt() => SquadRules.Cards(Player, squad.Roster).Any(card => card.IsInjured(visit.Now));
        if (IsHurt())
        {
            Pick(squad, asks);
            _coach.Heal(squad, orGems: true);
        }
        _coach.Refresh(squad);
        return !IsHurt() && _coach.CanPlay(SquadRules.Lineup(Player, squad.Roster), asks);
    }

    void AnswerTactics(PlayerLeague entry)
    {
        if (!entry.Season.Tactics.Exists(window => window.Match == entry.Season.Played && window.Player is null))
            return;
        var tactic = visit.Get<LeagueAnswers>().TacticsOf(Player).Last(tactic => tactic.Currency is null or Currency.Coins && tactic.Price <= SmallChange * Player.Amount(Currency.Coins));
        visit.Spend<InterruptionOperations>(Purpose.Matches, new(tactic.Price, Currency.Coins), season => season.ChooseTactic(Player, new(entry.League, entry.Season.Played, tactic.Name)));
    }

    /// <summary>Its prize never waits, so a pack shows only in the cards.</summary>
    void TakeFreeKick(int league)
    {
        var before = Player.Cards.Count;
        visit.Ask<InterruptionOperations>(season => season.TakeFreeKick(visit.Transaction, Player, new(league)));
        visit.Day.Packs += Player.Cards.Count > before ? 1 : 0;
    }

    /// <summary>Only for the drill's sake.</summary>
    IEnumerable<MatchOperations.SwapInput> Substitutions(Squad squad)
    {
        if (Player.Drills.Tasks.Find(task => task.Drill.Objective == Objective.Changes && !task.IsDone()) is not { } drill)
            return [];
        var starters = SquadRules.Cards(Player, squad.Roster);
        var bench = _coach.Eleven(among: Player.Cards.Except(starters)).Select(place => place.Card);
        return starters.Reverse().Where(IsOutfield).Zip(bench.Where(IsOutfield), (going, coming) => new MatchOperations.SwapInput(going.Id, coming.Id)).Take(drill.Drill.Target - drill.Progress);
    }

    bool IsOutfield(OwnedCard card) => visit.Person(card).Area != "GK";

    Match Count(Match match)
    {
        visit.Day.Matches++;
        visit.Day.Wins += match.Score.Lead(home: true) > 0 ? 1 : 0;
        return match;
    }
}

/*
 * Simulates a player's days on a sandbox server and returns one Day of figures for each. Play sets
 * up the server and runs Live once a day; Live moves the clock forward through fixed hours and
 * makes one visit at each, with Matchday and Manager doing the playing and spending. All visits of
 * a day write into the same _day, and TakeStock completes it just before midnight. The wallet kept
 * from the evening before is what the day's earnings are measured against.
 */
using Velmora.Server;
using Velmora.Server.Boards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Events;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;
using Velmora.Server.Shop;
using Velmora.Server.Streaks;
using Velmora.Server.Tutorial;

namespace Velmora.WorldTool;

/// <summary>One player's days on a server of his own: a season at noon, five short matches in the evening, and his money spent after each.</summary>
public sealed class Career
{
    public const int Month = 30, ShortMatches = 5;

    readonly Sandbox _server;
    readonly World _world;
    readonly string _player;
    Dictionary<string, int> _wallet = [];
    Day _day = new();

    Career(Sandbox server, string player) => (_server, _world, _player) = (server, server.Get<World>(), player);

    /// <param name="seed">His luck, and the day on which he begins: each meets other events.</param>
    /// <param name="loses">Every match ends 0:1.</param>
    public static async Task<List<Day>> Play(World world, int seed, bool loses = false, int days = Month)
    {
        // Counts from 1 January of the year after the economy's, in UTC, 11 days further for each
        // seed: seed 3 begins on 3 February.
        var first = new DateTimeOffset(world.Economy.Year + 1, 1, 1, 0, 0, 0, TimeSpan.Zero).AddDays(11 * seed);
        using var server = new Sandbox(world, seed, first.AddHours(11));
        // One away goal in the first half and nothing in the second; set before he joins, so that
        // it holds from his first match.
        if (loses)
            (server.Get<Switches>().Match.FirstHalf, server.Get<Switches>().Match.SecondHalf) = ([new(MomentKind.Goal, Home: false)], []);
        var career = new Career(server, await server.Join());
        List<Day> diary = [];
        for (var day = 0; day < days; day++)
            diary.Add(await career.Live(day + 1, first.AddDays(day)));
        return diary;
    }

    async Task<Day> Live(int number, DateTimeOffset midnight)
    {
        // Replaced before the first visit, since the visits write into it; the diary keeps the
        // earlier ones.
        _day = new() { Number = number };
        await At(midnight.AddHours(11), Arrive);
        await At(midnight.AddHours(12), PlaySeason);
        await At(midnight.AddHours(12.5), visit => new Manager(visit).Spend());
        for (var match = 0; match < ShortMatches; match++)
            await At(midnight.AddHours(19).AddMinutes(4 * match), visit => new Matchday(visit).ShortMatch());
        await At(midnight.AddHours(20), visit => new Manager(visit).Spend());
        // One second before midnight the visit still belongs to this day, after all its matches
        // and purchases.
        await At(midnight.AddDays(1).AddSeconds(-1), TakeStock);
        return _day;
    }

    Task At(DateTimeOffset time, Action<Visit> requests)
    {
        // The clock has to be set before the visit opens, and Live awaits each visit before it
        // moves the clock again.
        _server.Now = time;
        return _server.Visit(_player, _day, requests);
    }

    void Arrive(Visit visit)
    {
        var player = visit.Player;
        visit.Claim();
        if (_world.HasTutorial && !player.FtueCompleted)
            WalkTutorial(visit);
        visit.Ask<StreakOperations>(streak => streak.Progress(visit.Transaction, player));
        visit.Ask<Till>(till => till.ClaimFreeGems(visit.Transaction, player));
        // He changes sides from week to week: team 0 in even weeks, team 1 in odd ones. Without a
        // running event or the club level he skips it.
        if (visit.ClubLevel >= _world.Economy.Features["VERSUS"] && visit.Get<EventCalendar>().Versus(visit.Now) is { } week)
            visit.Ask<EventOperations>(events => events.Join(visit.Transaction, player, new(week.TeamId(week.Number % 2))));
        visit.Claim();
    }

    /// <summary>As the guide leads: a season in each tier, and on the way her upgrade and her pack.</summary>
    void WalkTutorial(Visit visit)
    {
        var manager = new Manager(visit);
        foreach (var tier in _world.League(League.Tutorial).Tiers)
        {
            new Matchday(visit).Season(League.Tutorial);
            // The skill is granted and the pack bought before the upgrade. Single throws unless
            // exactly one tutorial pack is on the shelf.
            if (tier.Number == 2)
            {
                visit.Ask<TutorialOperations>(tutorial => tutorial.Grant(visit.Transaction, visit.Player, "CARD_SKILL_UPGRADE"));
                visit.Buy(visit.Get<Shelves>().SpecialPacks(visit.Player, visit.Now).Single(ware => ware.Pack!.Sold == "tutorial"));
                manager.Upgrade();
            }
            // Season is told only the league, so it is this climb that takes him to the next tier
            // before the loop goes on.
            manager.Climb();
        }
        visit.Ask<TutorialOperations>(tutorial => tutorial.Complete(visit.Transaction, visit.Player));
    }

    static void PlaySeason(Visit visit)
    {
        var matchday = new Matchday(visit);
        if (matchday.ChooseLeague() is { } league)
            matchday.Season(league);
    }

    void TakeStock(Visit visit)
    {
        var (player, coach) = (visit.Player, new Coach(visit));
        var eleven = coach.Eleven();
        var leagues = player.Leagues.FindAll(entry => entry.League != League.Tutorial);
        // What he holds now, less last night's amount, plus what he spent: 500 last night, 300
        // spent and 620 now make 420 earned. On the first day the old wallet is empty, so his
        // starting money counts too. A payment missing from Spent would make this too low.
        _day.Earned = Currency.Money.ToDictionary(currency => currency, currency => player.Amount(currency) - _wallet.GetValueOrDefault(currency) + _day.SpentOf(currency));
        // Copied, and only after Earned has used the old one, so that later changes to the
        // player's wallet leave tonight's amounts alone.
        _wallet = new(player.Wallet);
        _day.ClubLevel = visit.ClubLevel;
        _day.Team = coach.Overall(eleven);
        _day.Printed = (int)Math.Round(eleven.Average(place => visit.Person(place.Card).Overall));
        _day.Leagues = leagues.Count;
        // The first tier counts as 0, so tiers 3 and 1 in two leagues make 2.
        _day.Tiers = leagues.Sum(entry => _world.League(entry.League).Tier(entry.Tier).Number - 1);
        _day.Sets = player.Album.Completed.Count;

        var (boards, contest) = (visit.Get<Leaderboards>(), visit.Get<PartnerEvents>().Running(visit.Now));
        NotePlacing(visit, Leaderboards.Collections, boards.Find(Leaderboards.Collections)!);
        NotePlacing(visit, Leaderboards.Weekly, boards.Find(Leaderboards.Weekly)!);
        NotePlacing(visit, contest.Round.Activity, contest.Board);
    }

    /// <summary>A board with an end counts when he has played from its first day to its last.</summary>
    void NotePlacing(Visit visit, string name, Board board)
    {
        // Skips a board that runs on past tonight, and one that began before the day he joined:
        // who joins on a Wednesday gets no entry for a week that began on Monday.
        if (board.End > Days.Tomorrow(visit.Now) || board.Start < Days.Start(Days.Of(visit.Player.Created)))
            return;
        var own = visit.Get<Leaderboards>().Read(board, visit.Player).Own;
        _day.Placings.Add(new(name, own.Score, own.Rank));
    }
}

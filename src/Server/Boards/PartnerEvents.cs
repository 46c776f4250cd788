using System.Globalization;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Boards;

/// <param name="Number">Counted from the first day of all clocks.</param>
sealed record PartnerEvent(int Number, EventRound Round, Board Board)
{
    public string Id => Board.Id;
}

/// <summary>
/// One event follows the other without a pause, and each counts one kind of deed. A player's first deed, or a partner's code, makes him take part;
/// after the end his rank is paid once.
/// </summary>
sealed class PartnerEvents(World world, ScoreStore scores, Ranking ranking, RewardGiver rewards, SecretDice chance, Switches switches) : ICatchUp
{
    const string IdPrefix = "partners-";

    /// <summary>None that is taken for another.</summary>
    const string CodeLetters = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";
    const int CodeLength = 7;

    /// <summary>Events that developers have skipped. A restart forgets them, which is like a clock that was set back.</summary>
    int _skipped;

    PartnerEventRules Rules => world.Boards.Event;

    public PartnerEvent Running(DateTimeOffset now) => Get(NumberAt(now), now);

    /// <summary>The running event ends, and the next one with this activity, or with any, takes its place.</summary>
    public void SkipTo(string? activity, DateTimeOffset now)
    {
        var ahead = Enumerable.Range(1, Rules.Rounds.Length).FirstOrDefault(step => activity is null || Get(NumberAt(now) + step, now).Round.Activity == activity);
        _skipped += ahead > 0 ? ahead : throw new Refusal("No event counts this.");
    }

    /// <summary>Only one that has begun.</summary>
    public PartnerEvent? Find(string id, DateTimeOffset now) =>
        id.StartsWith(IdPrefix, StringComparison.Ordinal) && int.TryParse(id[IdPrefix.Length..], NumberStyles.None, null, out var number) && number <= NumberAt(now) ? Get(number, now) : null;

    /// <summary>One of each round, the latest first.</summary>
    public IEnumerable<PartnerEvent> Latest(DateTimeOffset now) => Enumerable.Range(0, Rules.Rounds.Length).Select(back => Get(NumberAt(now) - back, now));

    /// <summary>Also one that he has been paid for, and that runs again because the clock was set back.</summary>
    public bool IsOver(PartnerEvent contest, Player player, DateTimeOffset now) =>
        now >= contest.Board.End || !player.OpenPartnerEvents.Contains(contest.Number) && scores.Find(contest.Id, player.Id) is not null;

    public void Count(Player player, string activity, DateTimeOffset now)
    {
        var contest = Running(now);
        if (!switches.PartnerEvent || contest.Round.Activity != activity || IsOver(contest, player, now))
            return;
        Join(contest, player, now);
        scores.Add(contest.Id, player, 1, now);
    }

    /// <summary>Another player who is still alone in the running event.</summary>
    public Entry? FindHost(string eventId, string code, Player guest, DateTimeOffset now) =>
        Find(eventId, now) is { } contest && !IsOver(contest, guest, now)
        && scores.FindByCode(contest.Id, code.Trim().ToUpperInvariant()) is { Partner: null } host && host.Entrant.Id != guest.Id ? host : null;

    /// <returns>The new partner.</returns>
    public Entrant Pair(string eventId, string code, Player guest, DateTimeOffset now)
    {
        var host = FindHost(eventId, code, guest, now) ?? throw new Refusal("Nobody with this code is looking for a partner.", "partner_not_found");
        var contest = Running(now);
        Join(contest, guest, now);
        var own = scores.Find(contest.Id, guest.Id) is { Partner: null } alone ? alone : throw new Refusal("You have a partner already.", "already_partnered");
        scores.Pair(contest.Id, host, own, now);
        return host.Entrant;
    }

    public bool IsDue(Player player, DateTimeOffset now) => player.OpenPartnerEvents is { Count: > 0 } open && open.Min < NumberAt(now);

    public void CatchUp(Transaction transaction, Player player)
    {
        while (IsDue(player, transaction.Now))
        {
            var contest = Get(player.OpenPartnerEvents.Min, transaction.Now);
            player.OpenPartnerEvents.Remove(contest.Number);
            if (scores.Find(contest.Id, player.Id) is { } entry && Rules.PrizeOf(ranking.RankOf(contest.Board, entry)) is { } prize)
                rewards.Promise(player, BundleKind.RotatingEvent, contest.Id, prize);
        }
    }

    void Join(PartnerEvent contest, Player player, DateTimeOffset now)
    {
        if (player.OpenPartnerEvents.Add(contest.Number))
            scores.Enter(contest.Id, player, now, FreeCode(contest, player));
    }

    string FreeCode(PartnerEvent contest, Player player)
    {
        var dice = chance.For($"{contest.Id}/{player.Id}");
        while (true)
        {
            var code = string.Concat(Enumerable.Range(0, CodeLength).Select(_ => CodeLetters[dice.Below(CodeLetters.Length)]));
            if (scores.FindByCode(contest.Id, code) is null)
                return code;
        }
    }

    int NumberAt(DateTimeOffset now) => Days.Of(now) / Rules.Days + _skipped;

    PartnerEvent Get(int number, DateTimeOffset now)
    {
        var round = Rules.Rounds[number % Rules.Rounds.Length];
        var firstDay = (number - _skipped) * Rules.Days;
        var board = Board.Between($"{IdPrefix}{number}", round.Pace, Days.Start(firstDay), Days.Start(firstDay + Rules.Days), now);
        return new(number, round, board with { Rivals = Rules.Rivals, HasPairs = true });
    }
}

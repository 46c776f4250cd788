using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;
using Velmora.Server.Squads;

namespace Velmora.Server.Matches;

/// <summary>Leads a short match from kick-off to its end. Whoever calls it stores the match.</summary>
sealed class Referee(World world, Texts texts, Teams teams, TeamRating rating, Settlement settlement, SecretDice chance, MatchSockets sockets, Switches switches)
{
    const int MostAtHalfTime = 5;

    public Match KickOff(Transaction transaction, Player player, string id, Squad squad, Rival opponent)
    {
        var starters = SquadRules.Lineup(player, squad.Roster);
        var match = new Match
        {
            Id = id,
            PlayerId = player.Id,
            Started = transaction.Now,
            SquadId = squad.Id,
            SquadName = squad.Name,
            Starters = starters,
            Opponent = opponent,
            Handicap = rating.Of(opponent.Lineup()).Fresh.OverallRating - rating.Of(starters).Fresh.OverallRating,
        };
        Play(match, player, half: 1, switches.Match.FirstHalf);
        return match;
    }

    /// <summary>Makes the substitutions that are allowed, plays the second half and settles the match. Only the first call counts.</summary>
    public void Finish(Transaction transaction, Player player, Match match, IEnumerable<Swap> swaps)
    {
        if (match.IsOver)
            return;
        var open = swaps.ToList();
        // a card may come back in another place as soon as a later swap has taken it off its own
        while (open.RemoveAll(swap => match.Substitutions.Count(made => !made.ForInjury) < MostAtHalfTime && Substitute(transaction, player, match, swap, forInjury: false)) > 0) { }
        // when the content has lost one of its footballers meanwhile, the half-time score stands
        if (match.Lineup().Select(place => place.Card).Concat(match.Opponent.Cards).All(card => world.Knows(card.Footballer)))
            Play(match, player, half: 2, switches.Match.SecondHalf);
        settlement.Settle(transaction, player, match);
        sockets.Wake(match.Id);
    }

    /// <summary>Without a swap the card plays on. A swap in the second half is only noted: that half has been played.</summary>
    public void AnswerInjury(Transaction transaction, Player player, Match match, IReadOnlyList<Swap> swaps)
    {
        match.InjuryIsOpen = false;
        if (swaps is [var swap] && match.Own(MomentKind.Injury).Contains(swap.Out))
            Substitute(transaction, player, match, swap, forInjury: true);
    }

    /// <summary>One that breaks a rule is left out, and the match goes on. A card that was sent off can't be replaced.</summary>
    static bool Substitute(Transaction transaction, Player player, Match match, Swap swap, bool forInjury)
    {
        var onPitch = match.Lineup().Select(place => place.Card.Id).ToList();
        if (!onPitch.Contains(swap.Out) || match.Own(MomentKind.RedCard).Contains(swap.Out)
            || player.Cards.Find(card => card.Id == swap.In) is not { } coming
            || onPitch.Contains(swap.In) || coming.IsInjured(transaction.Now) || match.Own(MomentKind.Injury).Contains(swap.In))
            return false;
        match.Substitutions.Add(new(swap.Out, coming, forInjury));
        return true;
    }

    void Play(Match match, Player player, int half, Cue[]? cues)
    {
        // as the cards are now, so that a refill at half time counts
        Placed[] own = [.. match.Lineup().Select(place => place with { Card = player.Cards.Find(card => card.Id == place.Card.Id) ?? place.Card })];
        var (home, away) = (teams.Of(own), teams.Of(match.Opponent.Lineup()));
        var dice = chance.For($"{match.Id}/{half}");
        var moments = cues is null
            ? MatchEngine.Play(half, home, away, match.Moments, dice, world.HasInjuries && !switches.Match.SparesCards ? world.Economy.Injury.ChancePerMatch : 0)
            : MatchEngine.Stage(half, home, away, match.Moments, dice, cues);
        match.InjuryIsOpen = moments.Exists(moment => moment is { Kind: MomentKind.Injury, Home: true });

        var names = own.Select(place => place.Card).Concat(match.Opponent.Cards).ToDictionary(card => card.Id, card => world.Footballer(card.Footballer).Last);
        var commentator = new Commentator(texts, player.Language, id => names[id], match.UsedLines, dice);
        foreach (var moment in moments)
        {
            match.Commentary.Add(commentator.Tell(moment, match.Moments));
            match.Moments.Add(moment);
        }
    }
}

/// <summary>A substitution that a player asks for, by the ids of the cards.</summary>
sealed record Swap(string Out, string In);

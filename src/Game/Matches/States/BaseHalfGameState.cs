/*
 * Plays one half of a match on screen and leaves the differences between the halves to subclasses.
 * Play shows the scoreboard and the match view, lets the subclass prepare its data, and starts the
 * sequence once the feed has begun. New moments keep flowing into the view until that sequence
 * completes, and then the subclass asks for the next state. A failure rises out of Play to the
 * base class, which reports the match as lost.
 */
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.DevTools;
using Velmora.Game.Framework;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Matches;

/// <summary>One half: its moments go to the presentation as they arrive, and the goals that it shows are counted.</summary>
public abstract class BaseHalfGameState : MatchStepGameState
{
    /// <summary>Seconds after the half's last moment.</summary>
    const double DelayBeforeChangeGameState = 0.5;

    [Inject] readonly InjuryBreak _injuries = null!;

    [field: Inject] protected PlayerManager Player { get; set; } = null!;

    protected abstract bool IsSecondHalfTime { get; }

    /// <summary>Does what the half's moments wait for.</summary>
    protected abstract Task InitializeHalfTimeData();

    protected virtual void OnKickedOff() { }

    /// <summary>
    /// The last call in Play: an override has to request the next state itself, or the match stays
    /// in this half.
    /// </summary>
    protected abstract Task SwitchGameStateOnTransitionFinished(CancellationToken token);

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        await Views.PreloadViewAsync(EViewKey.MatchExperience, token);
        await Views.PreloadViewAsync(EViewKey.Scoreboard, token);
    }

    protected sealed override async Task Play(CancellationToken token)
    {
        Bus.Subscribe<ShowCardInspectorEvent>((request, _) => _injuries.Begin(request)).AddTo(Subscriptions);
        await Show<ViewScoreboard>(EViewKey.Scoreboard, token);
        var view = await Show<ShortMatchExperienceView>(EViewKey.MatchExperience, token);
        // The score changes when the view reports a goal, not when its moment arrives: a home goal
        // adds (1, 0), an away goal (0, 1).
        view.AddListeners(time => Match.UpdateScores(1, 0, time), time => Match.UpdateScores(0, 1, time));
        view.Reset();
        await InitializeHalfTimeData();

        var feed = new HalfFeed(Match.GetMatchEvents(), IsSecondHalfTime);
        await FeedUntil(() => feed.HasBegun);
        var sequence = view.PlayHalfTimeSequence(IsSecondHalfTime);
        OnKickedOff();
        // IsCompleted is also true for a failed or cancelled sequence, so the feeding stops then
        // too, and the await below raises the failure.
        await FeedUntil(() => sequence.IsCompleted);
        // a half that can't be shown to its end must not keep the player
        await sequence;
        await Frames.Delay(DelayBeforeChangeGameState, token);
        await SwitchGameStateOnTransitionFinished(token);

        Task FeedUntil(Func<bool> condition) => Frames.Until(() =>
        {
            // Moments are handed over before the condition is tested, so those found by the last
            // check still reach the view.
            foreach (var moment in feed.TakeNew()) view.AddEvent(ToEntry(moment));
            return condition();
        }, token);
    }

    ShortMatchExperienceEntryView.EventData ToEntry(EventData moment)
    {
        var first = FindCard(moment.Footballer1Id, ofPlayer: true);
        var second = FindCard(moment.Footballer2Id, ofPlayer: false);
        return new()
        {
            Id = moment.MomentId,
            IsHome = moment.IsHome,
            Time = moment.Time,
            HomeIntensity = moment.HomeIntensity,
            AwayIntensity = moment.AwayIntensity,
            Type = moment.Type,
            Card1 = first,
            Card2 = second,
            TacticalTraits = moment.TacticalTraits ?? [],
            Narrative = MatchCheats.UsePlaceholderNarrative && moment.Narrative is null or []
                ? Placeholder(moment.IsHome ? first : second, moment.IsHome ? second : first)
                : moment.Narrative ?? [],
        };
    }

    /// <summary>Where the moment names nobody, anybody of that side stands in.</summary>
    CardData? FindCard(string? footballerId, bool ofPlayer) => Match.GetFootballer(
        !string.IsNullOrEmpty(footballerId) ? footballerId
        : ofPlayer ? Player.GetRandomPlayerFootballer(MatchUtil.ERandomFootballerMode.ALL)
        : Player.GetRandomOpponentFootballer(MatchUtil.ERandomFootballerMode.ALL));

    static List<string> Placeholder(CardData? acting, CardData? opposing) =>
        [$"{acting?.Player.LastName} with a powerful shot!", $"{opposing?.Player.LastName} with an incredible save!", "A fantastic save by the Away side!"];
}

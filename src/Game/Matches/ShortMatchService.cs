using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.DevTools;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;
using Velmora.Game.Tutorial;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Matches;

/// <summary>
/// One division match, from the search for an opponent to its end: its moments, its score as far as it was shown, and the player's decisions.
/// In events and scores "home" is always the player; <see cref="IsPlayerHome"/> only tells whose ground it is.
/// </summary>
public sealed class ShortMatchService(
    Matchmaking matchmaking, MatchWebSocket stream, MatchEventList events, PlayerManager player, SquadService squad,
    IApplicationErrorService errors, Frames frames, Bus bus) : IDisposable
{
    public const int DURATION_SUBS_IN_SECONDS = 60;

    /// <summary>Seconds for which the tutorial seems to look for an opponent.</summary>
    const double ScriptedSearch = 2.5;

    readonly MatchCheats? _cheats = AdminPanel.IsEnabled ? new() : null;

    ScriptedMatch? _script;
    MockMatch? _mock;
    IReadOnlyList<SubPair>? _sentSubstitutions;
    bool _isStreaming;
    bool _skipSent;

    public bool IsInitialized { get; private set; }

    /// <summary>Why the preparation failed, if it did.</summary>
    public MatchmakingException? InitializationFailure { get; private set; }

    /// <summary>The match is one of the tutorial, played without the server.</summary>
    public bool IsScripted => _script != null;

    public ShortMatchData ShortMatchData { get; private set; } = new("", [], new());

    public bool IsPlayerHome => ShortMatchData.InstantMatchDetails.PlayerIsHomeTeam;

    public bool ABTestMatchDurationEnabled => events.IsShortened;

    /// <summary>The player's goals.</summary>
    public int HomeScore { get; private set; }

    /// <summary>The opponent's goals.</summary>
    public int AwayScore { get; private set; }

    public string LastGoalTime { get; private set; } = "";

    /// <summary>How often the player has hurried the match.</summary>
    public int SkipCount { get; set; }

    /// <summary>The bonuses that were chosen so far, under the card's <see cref="CardData.UserCardId"/>.</summary>
    public Dictionary<string, Dictionary<EFootballerStatType, ShortMatchBonusStat>> CurrentMatchBonusPerCard { get; } = [];

    /// <summary>When half time ends, in <see cref="Frames.RealTime"/>.</summary>
    public double SubstitutionsFinishTime
    {
        get;
        set
        {
            field = value;
            IsSubstitutionFinishTimeSet = true;
        }
    }

    public bool IsSubstitutionFinishTimeSet { get; private set; }

    /// <summary>Finds an opponent, loads what the match shows of him, and opens the stream. False when that failed.</summary>
    public async Task<bool> Initialize(CancellationToken token)
    {
        if (IsInitialized) return true;
        try
        {
            await PrepareLiveMatch(token);
            InitializationFailure = null;
            return IsInitialized = true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException || !token.IsCancellationRequested)
        {
            TinyLog.Error("Unable to do matchmaking : " + failure.Message);
            InitializationFailure = failure as MatchmakingException ?? new(failure.Message);
            return false;
        }
    }

    /// <summary>Takes a match of the tutorial.</summary>
    public async Task<bool> InitializeFtue(ScriptedMatch script, CancellationToken token)
    {
        if (IsInitialized) return true;
        _script = script;
        var own = player.GetPlayerSquad();
        var details = new InstantMatchDetails
        {
            MatchId = script.MatchId,
            HomeTeam = true,
            PlayerSquadId = own?.Id ?? "",
            PlayerSquadName = own?.Name ?? "",
            OpponentUsername = script.OpponentUsername,
            OpponentSquadName = script.OpponentSquadName,
            OpponentProfilePictureUrl = script.OpponentProfilePictureUrl,
        }.ToMatchDetails(script.PlayerUsername);
        await frames.Delay(ScriptedSearch, token);
        await TakeOpponent(details, script.OpponentSquad, script.OpponentFootballers);
        return IsInitialized = true;
    }

    public void InitializeFtueFirstHalfTimeData() => events.AddScriptedFirstHalf(_script!.FirstHalf);

    /// <summary>The script was written before half time: who has come on takes the part of the card that went off.</summary>
    public void InitializeFtueSecondHalfTimeData()
    {
        foreach (var sub in squad.GetSubs())
            foreach (var goal in _script!.SecondHalf)
            {
                if (goal.Footballer1Id == sub.FootballerIdA) goal.Footballer1Id = sub.FootballerIdB;
                if (GetFootballer(sub.FootballerIdA)?.Player.LastName is { Length: > 0 } gone && GetFootballer(sub.FootballerIdB) is { } come)
                    goal.Narrative = goal.Narrative?.Select(beat => beat.Replace(gone, come.Player.LastName)).ToList();
            }
        events.AddScriptedSecondHalf(_script!.SecondHalf);
    }

    /// <summary>Where developers have asked for it, made-up moments take the place of the streamed ones.</summary>
    public void ApplyMockMatchData()
    {
        if (IsScripted || _mock != null || (_mock = _cheats?.TakeMockMatch()) == null) return;
        EventData[] streamed = [.. events.Events];
        events.Clear();
        events.IsShortened = false;
        foreach (var moment in _mock.FirstHalf(player)) events.Add(moment);
        foreach (var moment in streamed) OnEventReceived(moment);
    }

    /// <summary>The live list: it grows as the stream tells more.</summary>
    public IReadOnlyList<EventData> GetMatchEvents() => events.Events;

    /// <summary>The server has played on, and hears of no more changes.</summary>
    public bool HasSecondHalfBegun => events.Events.Any(moment => moment.Type == MatchEventType.SecondHalfStart);

    /// <summary>The card of one of the player's footballers, else of one of the opponent's.</summary>
    public CardData? GetFootballer(string? footballerId) => footballerId == null ? null
        : (player.GetFootballerById(footballerId) ?? ShortMatchData.OpponentFootballers.FirstOrDefault(other => other.FootballerId == footballerId))?.CardData;

    public bool IsSentOff(string? playerFootballerId) =>
        events.Events.Any(moment => moment is { Type: MatchEventType.CardRed, IsHome: true } && moment.Footballer1Id == playerFootballerId);

    /// <summary>Adds goals to the score.</summary>
    public void UpdateScores(int home, int away, string time)
    {
        LastGoalTime = time;
        HomeScore += home;
        AwayScore += away;
        bus.Publish(new UpdatedMatchScoreEvent(HomeScore, AwayScore, time));
    }

    public EMatchResult GetMatchResult() => HomeScore > AwayScore ? EMatchResult.Win : HomeScore < AwayScore ? EMatchResult.Lost : EMatchResult.Draw;

    /// <summary>Half time begins on the screen: it lasts a minute, or as long as the server still waits.</summary>
    public void UpdateHalfTime() =>
        SubstitutionsFinishTime = Math.Min(IsSubstitutionFinishTimeSet ? SubstitutionsFinishTime : double.MaxValue, frames.RealTime + DURATION_SUBS_IN_SECONDS);

    /// <summary>Tells the server half time's changes, once: it plays the second half with them.</summary>
    public Task SendSubstitutions() =>
        _sentSubstitutions != null ? Task.CompletedTask : stream.SendSubstitutions(ToEntries(_sentSubstitutions = [.. squad.GetSubs()]));

    /// <summary>Without a pair the injured card plays on.</summary>
    public Task SendInjurySubstitutions(IEnumerable<SubPair> pairs) => stream.SendInjurySubstitutions(ToEntries(pairs));

    /// <summary>Only the first skip of a match reaches the server.</summary>
    public void SendSkip(int momentId)
    {
        if (_skipSent) return;
        _skipSent = true;
        Detached.Run(() => stream.SendSkip(momentId));
    }

    /// <summary>The server tells what the match has cost the squad.</summary>
    public void SetMatchCompleted()
    {
        Detached.Run(CloseStream);
        Detached.Run(() => player.RefreshPlayerSquad(refreshFootballers: true));
    }

    /// <summary>The match's substitutions are taken back. One that is left early is played without the player, and has ended when this does.</summary>
    public Task CloseStream()
    {
        if (!_isStreaming) return Task.CompletedTask;
        _isStreaming = false;
        player.RestorePlayerSquadFromCopy();
        // whoever has come on may stand in a league's squad too
        player.FlagAllPlayerSquadsToRefresh();
        return stream.EndMatch();
    }

    public void Dispose() => Detached.Run(CloseStream);

    async Task PrepareLiveMatch(CancellationToken token)
    {
        var start = frames.RealTime;
        var details = (await matchmaking.DoMatchMaking(player.DivisionSquadId, token)).ToMatchDetails(player.GetUserDetails()?.Username ?? "");
        var (opponent, footballers) = await matchmaking.RetrieveOpponentData(details, token);
        player.FlagPlayerSquadsToRefresh([.. player.GetPlayerSquad(player.DivisionSquadId)!.Roster.Select(entry => entry.FootballerId).OfType<string>()]);
        player.SavePlayerSquadCopy();
        await TakeOpponent(details, opponent, footballers);
        events.IsShortened = await matchmaking.IsMatchDurationExperimentOn(token);
        bus.Publish(new MatchFoundAnalyticEvent((float)(frames.RealTime - start)));
        OpenStream();
    }

    async Task TakeOpponent(MatchDetails details, UserSquadById opponent, List<UserFootballer> footballers)
    {
        ShortMatchData = new(details.MatchId, footballers, details);
        player.CreateOpponentSquad(opponent, footballers);
        await player.LoadOpponentClubCrest();
        await player.LoadOpponentProfile(details.OpponentProfileUrl);
    }

    void OpenStream()
    {
        _isStreaming = true;
        stream.EventReceived += OnEventReceived;
        stream.HalfTimeDurationReceived += seconds => SubstitutionsFinishTime = frames.RealTime + seconds;
        stream.Lost += () => errors.Report(new MatchLostError(Terms.Get("MatchFeedMenu/ConnectionLost")));
        Detached.Run(() => stream.StartMatch(ShortMatchData.MatchId));
    }

    void OnEventReceived(EventData moment)
    {
        if (_mock != null && moment.Type is not (MatchEventType.SecondHalfStart or MatchEventType.SecondHalfEnd))
        {
            // the server must not wait for the answer to an injury that nobody sees
            if (moment is { Type: MatchEventType.Injury, IsHome: true }) Detached.Run(() => SendInjurySubstitutions([]));
            return;
        }
        events.Add(moment);
        if (moment.Type != MatchEventType.SecondHalfStart) return;
        // a server that has waited in vain goes on without changes
        events.AddSubstitutions(_sentSubstitutions ??= []);
        foreach (var mocked in _mock?.SecondHalf(player) ?? []) events.Add(mocked);
    }

    static List<SubstitutionDataEntry> ToEntries(IEnumerable<SubPair> pairs) => [.. pairs.Select(pair => new SubstitutionDataEntry(pair.FootballerIdA, pair.FootballerIdB))];
}

using Autofac;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.Matches;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.Seasons;

/// <summary>The season that is being played: its record, its opponents, its matches as the server tells them, and what they pay. It lives as long as the leagues' mode.</summary>
public sealed partial class QuickMatchService : IDisposable
{
    readonly QueryManager _queries;
    readonly PlayerManager _player;
    readonly RewardsService _rewards;
    readonly LeagueService _leagues;
    readonly StoredSeasonRewards _stored;

    readonly Dictionary<string, UserSquadById> _opponents = [];
    readonly CancellationTokenSource _lifetime = new();

    public QuickMatchService(
        QueryManager queries, PlayerManager player, RewardsService rewards, LeagueService leagues, StoredSeasonRewards stored, QuickMatchWebSocket stream)
    {
        _queries = queries;
        _player = player;
        _rewards = rewards;
        _leagues = leagues;
        _stored = stored;
        QuickMatchWebSocket = stream;
        stream.EventReceived += OnEventReceived;
        stream.Opened += OnConnectionOpened;
        stream.Closed += OnConnectionClosed;
        stream.Failed += OnErrorReceived;
    }

    /// <summary>Ends with the leagues' mode, which can be before the season's screen has made way for the next.</summary>
    public CancellationToken Lifetime => _lifetime.Token;

    /// <summary>None before the first season was created.</summary>
    public SeasonData? CurrentSeasonData { get; private set; }

    public UserSquadById? OpponentSquad { get; private set; }

    /// <summary>Fills the scope of the leagues' mode.</summary>
    public static void RegisterServices(ContainerBuilder builder)
    {
        builder.Service<QuickMatchWebSocket>().WithParameter(
            (parameter, _) => parameter.ParameterType == typeof(string),
            (_, scope) => scope.Resolve<BackEndEndpointConfig>().Current.WebServiceLeagueStreamerUrl);
        builder.Service<StoredSeasonRewards>();
        builder.Service<QuickMatchService>();
        builder.Service<SeasonAdvisor>();
        builder.Service<SeasonFlow>().InstancePerDependency();
    }

    /// <summary>The record begins with what the player has reached in the selected league's running season. One whose summary he hasn't seen comes first.</summary>
    public void CreateSeasonAndSetAsCurrent(int leagueId, int tierId)
    {
        if (_leagues.Config.FindLeagueConfig(leagueId) is not { } league)
        {
            TinyLog.Error($"LeagueConfig not found for leagueId: {leagueId}");
            return;
        }
        var progression = _leagues.GetCurrentLeagueProgression();
        var ended = progression?.EndedSeason;
        if (_leagues.Config.FindTierConfig(ended?.TierId ?? tierId) is not { } tier)
        {
            TinyLog.Error($"TierConfig not found for tierId: {tierId}");
            return;
        }
        // a season that was ended by a climb has left its prizes behind
        if (ended == null && progression is not { PlayedMatches: > 0 }) _stored.Forget(leagueId);
        CurrentSeasonData = new(league, tier)
        {
            CurrentMatchIndex = progression?.PlayedMatches ?? -1,
            Summary = progression?.SeasonSummary ?? new(),
            RewardedCard = _stored.GetCard(leagueId),
            FreeKick = _stored.GetFreeKick(leagueId),
        };
        if (ended != null) CurrentSeasonData.End(ended);
    }

    /// <summary>Asks for all elevens at once, and takes them in their order. The first that doesn't come ends it.</summary>
    public async Task GetMatchOpponentSquad(IEnumerable<string> teamIds)
    {
        _opponents.Clear();
        foreach (var (teamId, asked) in teamIds.Distinct().Select(id => (id, _queries.Send(new GetLeagueOpponentSquadQuery(id)))).ToList())
        {
            if ((await asked).Data is not { } squad)
            {
                TinyLog.Error("GetMatchOpponentSquad not found for teamId: " + teamId);
                return;
            }
            _opponents[teamId] = squad.ToSquad();
        }
    }

    /// <summary>One that wasn't fetched leaves the last in its place.</summary>
    public void SetMatchOpponentSquad(string teamId) => OpponentSquad = _opponents.GetValueOrDefault(teamId, OpponentSquad!);

    public void Dispose()
    {
        _lifetime.Cancel();
        ForceCloseMatch();
    }
}

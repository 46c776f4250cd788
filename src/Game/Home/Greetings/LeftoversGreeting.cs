using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Home;

/// <summary>What was left behind when the game or the line broke off, and a new player's welcome. Nothing breaks into the scripted tutorial.</summary>
public sealed class LeftoversGreeting : IHomeGreeting, IDisposable
{
    readonly RewardsService _rewards;
    readonly PlayerManager _player;
    readonly LeagueService _leagues;
    readonly FtueService _tutorial;
    readonly Frames _frames;
    readonly IDisposable _subscription;

    bool _wasShopAnswerLost;

    public LeftoversGreeting(RewardsService rewards, PlayerManager player, LeagueService leagues, FtueService tutorial, Frames frames, Bus bus)
    {
        (_rewards, _player, _leagues, _tutorial, _frames) = (rewards, player, leagues, tutorial, frames);
        _subscription = bus.Subscribe<ShopAnswerLostEvent>(_ => _wasShopAnswerLost = true);
    }

    /// <summary>The list of what waits is on its way.</summary>
    public Task Listing { get; private set; } = Task.CompletedTask;

    public void Prepare() => (Listing, _wasShopAnswerLost) = (_rewards.UpdatePendingRewards(), false);

    public async Task<bool> Greet(HomeVisit visit)
    {
        await Listing.WaitAsync(visit.Left);
        if (_tutorial.IsStarted) return true;
        var hasTierKey = _rewards.PendingRewardBundles.Any(RewardsService.IsTierKey);
        await _rewards.ClaimLeftovers(visit.Left);
        if (hasTierKey) Detached.Run(() => RefreshLeague(visit.Left));
        // nothing comes between a newcomer and his first match: the pack is the tutorial's farewell
        if (visit.IsOver || visit.IsNewcomer || !_rewards.TryGetFtuePendingRewards(out _)) return true;
        await _rewards.ClaimFreePackReward();
        await _player.RefreshAllPlayer();
        return true;
    }

    /// <summary>A failure leads home, where what was paid opens. For who was at home already, nothing is loaded by itself.</summary>
    public async Task GreetAgain(HomeVisit visit)
    {
        if (!_wasShopAnswerLost) return;
        Prepare();
        await Greet(visit);
    }

    public void Dispose() => _subscription.Dispose();

    /// <summary>What was fetched of the league before its key was claimed holds the next tier for locked.</summary>
    async Task RefreshLeague(CancellationToken token)
    {
        await _frames.Until(() => _leagues is { LeagueConfigFetched: true, ProgressionFetchInProgress: false }, token);
        await _leagues.RefreshSpecificLeagueProgressions(_leagues.GetCurrentUserLeagueId());
    }
}

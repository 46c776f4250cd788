using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.Seasons;

/// <summary>What a match pays is claimed before it is shown, and without a popup: the season's screen shows it when its time has come.</summary>
public sealed partial class QuickMatchService
{
    readonly List<ClaimResult> _packClaims = [];

    /// <summary>The packs that the last match has won on the season's track, in the track's order.</summary>
    public IReadOnlyList<ClaimResult> CurrentMatchRewards => _packClaims;

    /// <summary>What the eleven earned in the last match, bonuses too: the season's sum has them as well. None when the server hasn't told.</summary>
    public int? MatchXpEarnings { get; private set; }

    /// <summary>The league whose key the season's track has given, or -1.</summary>
    public int NewLeagueUnlockedId { get; private set; } = -1;

    /// <summary>A key has been claimed, and its league is being asked for.</summary>
    public bool RefreshingNewLeague { get; private set; }

    string? ClaimSource => _player.GetFtueCompletionStatus() ? null : _leagues.CurrentLeague?.Name;

    public void ResetNewLeagueReward() => NewLeagueUnlockedId = -1;

    /// <summary>Claims what a match pays, and the steps of the season's track that wait. Those of the prestige track are left to the league's rewards view.</summary>
    /// <returns>The match's own rewards.</returns>
    public async Task<List<RewardEntry>> ClaimRewards(string matchId)
    {
        // the claims find only what is known to wait
        await _rewards.UpdatePendingRewards();
        var match = await _rewards.ClaimMatchRewards(matchId, Showing.Nothing, ClaimSource);
        _packClaims.Clear();
        foreach (var rewardId in _leagues.GetCurrentSeasonRewardIds().Distinct().Where(_rewards.IsLeagueRewardInPending).ToList())
        {
            var claim = await _rewards.ClaimSeasonReward(rewardId, Showing.Nothing, ClaimSource);
            if (claim.IsCardPack) KeepPack(claim);
            if (claim.Bundles?.Any(given => given.Kind == RewardKinds.LeagueUnlock) == true) Detached.Run(FindOpenedLeague);
        }
        return [.. match.PendingRewardBundle?.Rewards.Select(pending => pending.Reward) ?? []];
    }

    /// <summary>Shows the packs of a claim, one after the other.</summary>
    /// <param name="isShopReward">Each opens without the popup before it.</param>
    public async Task GiveCardPackReward(ClaimResult claim, bool isShopReward = false)
    {
        foreach (var pack in claim.Bundles?.Where(given => given.Kind == RewardKinds.CardPack) ?? [])
            await _rewards.Show([pack], isShopReward ? Showing.Bought : Showing.Popup);
    }

    /// <summary>Adds what each card has earned in the match to the season's record.</summary>
    public async Task FetchMatchXp(string matchId)
    {
        MatchXpEarnings = null;
        var season = CurrentSeasonData!;
        var report = (await _queries.Send(new GetPostMatchXpProgressionQuery(matchId, isLeague: true))).Data;
        if (report is not { CardList.Count: > 0 })
        {
            TinyLog.Error($"QuickMatchService || FetchMatchXp || {(report?.CardList == null ? "Response is null" : "CardList is empty")} for matchID: {matchId}");
            return;
        }
        MatchXpEarnings = report.CardList.Sum(card => card.Earnings.BaseXp);
        foreach (var card in report.CardList)
        {
            if (season.GetXpDistributionData(card.CardId) is not { } earned) season.XpDistributions.Add(earned = new(card.CardId));
            earned.Xp += card.Earnings.BaseXp;
            (_, earned.MinXp, earned.MaxXp) = card.RequirementsAt(card.Level);
        }
    }

    void KeepPack(ClaimResult claim)
    {
        _packClaims.Add(claim);
        Detached.Run(_player.RefreshPlayerReserve);
        if (!_player.Experiments.FeedbackImprovementsEnabled || claim.RewardData?.CardPackCards is not [var card, ..]) return;
        if (_leagues.CurrentLeague is { } league) _stored.SetCard(league.Id, card);
        CurrentSeasonData?.RewardedCard = card;
    }

    /// <summary>The claim's answer doesn't name it.</summary>
    async Task FindOpenedLeague()
    {
        var before = _leagues.UnlockedLeagues;
        RefreshingNewLeague = true;
        try
        {
            await _leagues.FetchUnlockedLeagues();
            if (_leagues.Config.Leagues.FirstOrDefault(league => _leagues.IsLeagueUnlocked(league) && !before.ContainsLeagueById(league.Id)) is { } opened) NewLeagueUnlockedId = opened.Id;
        }
        finally
        {
            RefreshingNewLeague = false;
        }
    }
}

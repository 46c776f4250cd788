/*
 * Lists the video placements with their prizes and books watched videos. Available is a query,
 * while Watched is a plain HTTP handler that finds the player by token and runs Count in a
 * transaction. Prize decides what a placement brings, and an empty prize makes Left zero, so an
 * unknown placement is refused just like a used-up one. Left and Count must build the same key
 * from the placement, or the daily limit wouldn't hold.
 */
using System.Text.Json;
using Microsoft.AspNetCore.Http;
using Velmora.Server.Accounts;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using Velmora.Server.Streaks;

namespace Velmora.Server.Shop;

/// <summary>Rewards for watching a video, a few times a day. The client's word that it was watched is all there is, so the limit is the guard.</summary>
sealed class Videos(World world, RewardGiver rewards, Transactions transactions, KeptAnswers kept, Tokens tokens, TimeProvider clock) : IOperations
{
    public const string Path = "/videos/watched";
    const string StreakAgain = "SAME_AGAIN";

    sealed record Viewing(string? AdUnitId);

    /// <summary>A placement's name is also that of its video.</summary>
    [Query("ads.availableRewardedVideos")]
    public object Available(Player player)
    {
        var now = clock.GetUtcNow();
        // Select is lazy, so Prize and Left run when the answer is written out, not here. A
        // placement without a prize is still listed, as inactive and with nothing left.
        return world.Economy.Videos.Keys.Select(placement => new
        {
            isActive = Prize(player, placement).Length > 0,
            remainingDailyRewards = Left(player, placement, now),
            placementId = placement,
            adUnitId = placement,
            nextRewardResetOn = Days.Tomorrow(now),
            pendingUserRewardBundleIds = player.Bundles.Where(bundle => bundle.Kind == BundleKind.Video && bundle.Source == placement).Select(bundle => bundle.Id),
            rewards = Prize(player, placement).Select(prize => RewardAnswers.Promised(prize.Kind, prize.Value)),
        });
    }

    public async Task<IResult> Watched(HttpRequest request)
    {
        byte[] answer;
        try
        {
            var body = await request.ReadBody();
            var id = tokens.PlayerOf(request.Headers.Authorization) ?? throw new Refusal("Sign in first.", "unauthenticated");
            var placement = Routes.Parse<Viewing>(body)?.AdUnitId ?? "";
            var requestId = (string?)request.Headers["X-Request-Id"];
            // Count runs only if kept.Once calls this function, and its answer becomes bytes
            // inside the transaction.
            answer = await transactions.Run(transaction => kept.Once(id, requestId, body, transaction.Now, () =>
                JsonSerializer.SerializeToUtf8Bytes(new { data = new { bundleId = Count(transaction.Player(id), placement, transaction.Now) } })));
        }
        catch (Refusal refusal)
        {
            // A refusal leaves through the same Results.Bytes as a success, so clients must look
            // for errors in the body, not in the status.
            answer = GraphQlEndpoint.Errors(refusal);
        }
        return Results.Bytes(answer, "application/json; charset=utf-8");
    }

    string Count(Player player, string placement, DateTimeOffset now)
    {
        // Passing this check also proves that the placement is in the table, which the indexer
        // below relies on.
        if (Left(player, placement, now) <= 0)
            throw new Refusal("This video brings nothing more today.", "sold_out");
        player.Shop.Take($"video/{placement}", now, Days.Tomorrow(now));
        var bundle = rewards.Promise(player, BundleKind.Video, placement, Prize(player, placement));
        if (world.Economy.Videos[placement].Kind == StreakAgain)
            player.Streak = player.Streak with { IsDoubled = true };
        return bundle.Id;
    }

    /// <summary>
    /// With 5 a day and 2 taken, 3 are left. The prize is checked first because the indexer would
    /// throw for an unknown placement.
    /// </summary>
    int Left(Player player, string placement, DateTimeOffset now) =>
        Prize(player, placement) is [] ? 0 : world.Economy.Videos[placement].Daily - player.Shop.Count($"video/{placement}", now);

    /// <summary>Nothing where the prize belongs to a feature that the server doesn't have.</summary>
    Reward[] Prize(Player player, string placement) => (world.HasVideos ? world.Economy.Videos.GetValueOrDefault(placement) : null) switch
    {
        { Kind: StreakAgain } => StreakOperations.SameAgain(world, player),
        { } video when Currency.Money.Contains(video.Kind) || video.Kind == RewardKind.ScoutRefresh => [new(video.Kind, $"{video.Value}")],
        _ => [],
    };
}

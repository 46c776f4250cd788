/*
 * Fills one row of the ranking from a position: rank, names, points, the reward and the crest.
 * Init sets the texts at once and leaves the crest to load on its own, so a slow picture doesn't
 * hold up the row.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.Social;

/// <summary>One place of the partner event: a player or a pair, and what they would win. A press opens the profile of the first.</summary>
public partial class LeaderboardEventUserPosition : UserControl
{
    [Inject] readonly CacheService _cache = null!;
    [Inject] readonly IViewService _views = null!;

    public LeaderboardEventUserPosition() => InitializeComponent();

    /// <summary>Once.</summary>
    public void Init(EventUserPosition position, bool isCurrentUser, RewardPreview? reward)
    {
        var user = position.User ?? new();
        // The rank becomes a style class, such as Placement-1. It is added and not replaced, and
        // Click gains a handler below, so a second Init would pile both up.
        Classes.Add($"Placement-{user.Rank}");
        Classes.Set("MyPlayer", isCurrentUser);
        (Rank.Text, Username.Text, TotalPoints.Text) = ($"{user.Rank}", user.Username, $"{position.TotalPoints}");
        // A player without a partner has this part hidden, and its text isn't touched.
        PartnerContainer.IsVisible = position.Partner != null;
        if (position.Partner is { } partner) Partner.Text = $"{partner.Username} (+ {Terms.Get("Leagues/Summary/Points_Required", ("0", partner.UserPoints))})";
        Reward.InitRewardPreview(reward);
        Profile.Click += (_, _) => Detached.Run(() => _views.ShowViewAsync(EViewKey.PlayerProfile, new PlayerProfileViewInfo(user.UserId, CanEditProfile: isCurrentUser)));
        Detached.Run(async () => Crest.Source = await _cache.LoadTextureFromUrl(user.CrestUrl, maximumWidth: 128));
    }
}

/*
 * Fills one leaderboard place from a UserPosition and brings it in with an animation. The creator
 * calls Init, puts the control into a panel and calls Play when its turn comes. A second Init
 * would add a second click handler, so one press would ask for the profile twice.
 */
using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Social;

/// <summary>One place of a leaderboard: a row, or with the class <c>podium</c> a step. A press opens the club's profile.</summary>
public partial class LeaderboardUserPosition : UserControl
{
    [Inject] readonly LeaderboardConfig _config = null!;
    [Inject] readonly CacheService _cache = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly Frames _frames = null!;

    public LeaderboardUserPosition() => InitializeComponent();

    /// <summary>Once. It is seen after <see cref="Play"/>.</summary>
    public void Init(UserPosition position, bool isUserPosition, int lastUserRank)
    {
        if (_config.IsExact(position.Rank)) Rank.Text = $"{position.Rank}";
        else _config.SetText(Rank, position.Rank);
        (Username.Text, Points.Text) = (position.Username, $"{position.Score}");
        Classes.Add($"Placement-{position.Rank}");
        Classes.Set("MyPlayer", isUserPosition);
        // Arrows need three things: the player's own row, a remembered rank, and a rank that the
        // config knows. A smaller number is better, so 8 before and 5 now shows IncreasedRank, 5
        // before and 8 now shows DecreasedRank, and an equal rank shows neither.
        var hasMemory = isUserPosition && lastUserRank != LeaderboardService.NoRank && _config.HasRank(position.Rank);
        (IncreasedRank.IsVisible, DecreasedRank.IsVisible) = (hasMemory && position.Rank < lastUserRank, hasMemory && position.Rank > lastUserRank);
        Profile.Click += (_, _) => Detached.Run(() => _views.ShowViewAsync(EViewKey.PlayerProfile, new PlayerProfileViewInfo(position.UserId, CanEditProfile: isUserPosition)));
        // Runs detached, so the row can be placed and animated before its crest has arrived.
        Detached.Run(async () => Crest.Source = await _cache.LoadTextureFromUrl(position.CrestUrl, maximumWidth: 256));
    }

    public Task Play()
    {
        Classes.Add("in");
        return new Animator(this, _frames).PlayAsync("arriving", Durations.Move);
    }
}

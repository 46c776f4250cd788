using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Shop;

/// <summary>There is no advertising: every video is the same short clip, drawn by the game.</summary>
public sealed class OwnVideos(IViewService views, QueryManager queries) : IRewardedVideos
{
    readonly HashSet<string> _ready = [];

    /// <summary>The server knows the player by his token.</summary>
    public string? UserId { set { } }

    public Task Initialize() => Task.CompletedTask;

    public Task<string?> Load(string adUnitId)
    {
        _ready.Add(adUnitId);
        return Task.FromResult<string?>(null);
    }

    public bool IsReady(string adUnitId) => _ready.Contains(adUnitId);

    public Task<VideoShowing> Show(string adUnitId) => Task.FromResult(new VideoShowing($"There is no clip yet for {views} {queries}."));
}

using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Shop;

/// <summary>There is no advertising: every video is the same short clip, drawn by the game, and nobody pays for it.</summary>
public sealed class OwnVideos(IViewService views, QueryManager queries) : IRewardedVideos
{
    readonly HashSet<string> _ready = [];

    public Task Initialize() => Task.CompletedTask;

    /// <summary>The server knows the player by his token.</summary>
    public void SetUserId(string id)
    {
    }

    public Task<string?> Load(string adUnitId)
    {
        _ready.Add(adUnitId);
        return Task.FromResult<string?>(null);
    }

    public bool IsReady(string adUnitId) => _ready.Contains(adUnitId);

    /// <summary>The clip stays until the server has counted it, so that nothing is pressed in between.</summary>
    public async Task<VideoShowing> Show(string adUnitId)
    {
        _ready.Remove(adUnitId);
        if (await views.ShowViewAsync<VideoClipView>(EViewKey.RewardedVideo) is not { } clip) return new("The clip didn't open.");
        try
        {
            if (!await clip.Play()) return new();
            // an answer that was lost may still have been counted: the claim will tell
            return await queries.Send(new PostVideoWatchedRequest(adUnitId)) is { IsRefused: true } refused ? new(refused.Errors[0].Text) : new(Watched: true);
        }
        finally
        {
            if (clip.IsOpen) await views.DestroyViewAsync(clip);
        }
    }
}

namespace Velmora.Game.Shop;

/// <summary>Where videos come from. It tells the server by itself which ones were watched.</summary>
public interface IRewardedVideos
{
    /// <summary>The player whom the server rewards.</summary>
    void SetUserId(string id);

    Task Initialize();

    /// <summary>Answers with the reason of a failure; none when the video is ready.</summary>
    Task<string?> Load(string adUnitId);

    bool IsReady(string adUnitId);

    /// <summary>Ends when the video is hidden again. The next one must be loaded anew.</summary>
    Task<VideoShowing> Show(string adUnitId);
}

/// <param name="Failure">Why it couldn't be shown.</param>
/// <param name="Watched">False when it was closed before its end.</param>
/// <param name="Revenue">None for a video that nobody pays for.</param>
public sealed record VideoShowing(string? Failure = null, bool Watched = false, double? Revenue = null);

using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Social;

/// <summary>Profiles, and the feed of them, which goes on where the player has left it: also after a restart.</summary>
public sealed class SocialService(QueryManager queries, PreferenceStore preferences)
{
    const string CursorKey = "next_cursor";

    /// <summary>0 until it is read from the preferences.</summary>
    int _nextCursor;

    public SocialCheats Cheats { get; } = new();

    /// <summary>The page with which the next visit of the feed begins.</summary>
    public IReadOnlyList<PlayerProfile> InitialPlayerProfiles { get; private set; } = [];

    /// <summary>False while that page is on its way.</summary>
    public bool IsReady { get; private set; }

    public Task InitAsync() => UpdateInitialPlayerProfilesAsync();

    public async Task UpdateInitialPlayerProfilesAsync()
    {
        IsReady = false;
        InitialPlayerProfiles = await GetPlayerProfiles();
        IsReady = true;
    }

    /// <summary>The next page; an empty one when it didn't come.</summary>
    public async Task<List<PlayerProfile>> GetPlayerProfiles()
    {
        if (_nextCursor == 0) _nextCursor = preferences.GetInt(CursorKey);
        if (Cheats.ForceNextCursor) _nextCursor = Cheats.NextCursor;
        if ((await queries.Send(new GetUserProfileBatchQuery(_nextCursor))).Data is not { PlayerProfiles: { } profiles } page)
        {
            TinyLog.Error("SocialService:: GetPlayerProfiles: Invalid response");
            return [];
        }
        preferences.Set(CursorKey, _nextCursor = page.NextCursor);
        return profiles;
    }

    public async Task<PlayerProfile?> GetPlayerProfile(string userId)
    {
        var profile = (await queries.Send(new GetUserProfileQuery(userId))).Data;
        if (profile == null) TinyLog.Error("SocialService:FetchPlayerProfile: Invalid response");
        return profile;
    }

    public void LikePlayerProfile(string userId)
    {
        // the page that waits may hold a copy from before the like
        foreach (var held in InitialPlayerProfiles.Where(held => held.UserId == userId && !held.AlreadyLiked)) (held.AlreadyLiked, held.Likes) = (true, held.Likes + 1);
        Tell(new LikeUserQuery(userId), "LikePlayerProfile: Error liking player profile");
    }

    /// <param name="userCardIds">All that the profile shows, in their order.</param>
    public void SetUserProfileCards(IReadOnlyList<string> userCardIds) =>
        Tell(new SetUserProfileCardsQuery(userCardIds), "SetUserProfileCards: Error setting user profile cards");

    void Tell<T>(BackendRequest<T> request, string failure) => Detached.Run(async () =>
    {
        if ((await queries.Send(request)).Errors.Count > 0) TinyLog.Error(failure);
    });
}

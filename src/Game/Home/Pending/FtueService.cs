using Velmora.Game.Backend;
using Velmora.Game.Matches;

namespace Velmora.Game.Home;

/// <summary>A match of the tutorial, played without the server. Its halves hold goals only, with the scorer as both footballers.</summary>
public sealed record ScriptedMatch(
    string MatchId, string OpponentUsername, string OpponentSquadName, string OpponentProfilePictureUrl,
    UserSquadById OpponentSquad, List<UserFootballer> OpponentFootballers,
    IReadOnlyList<MatchWebSocketMessages.EventData> FirstHalf, IReadOnlyList<MatchWebSocketMessages.EventData> SecondHalf);

/// <summary>Nothing starts the scripted tutorial yet.</summary>
public sealed class FtueService(PlayerStore.PlayerManager player)
{
    public bool IsStarted => CurrentMatch != null;

    /// <summary>The match that the tutorial has come to.</summary>
    public ScriptedMatch? CurrentMatch { get; set; }

    public Task SetFtueCompleted()
    {
        CurrentMatch = null;
        return player.SetFtueComplete();
    }

    public string GetPlayerUsername() => player.GetUserDetails()?.Username ?? "";
}

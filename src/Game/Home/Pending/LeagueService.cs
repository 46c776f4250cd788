using Velmora.Game.Backend;

namespace Velmora.Game.Home;

public enum ELeagueInitializationResult
{
    Error = 0,
    Success = 1,
    AlreadyInitialized = 2,
}

/// <summary>No league is open yet.</summary>
public sealed class LeagueService
{
    /// <summary>The squads that are bound to a league.</summary>
    public IReadOnlyList<string> SquadIds => [];

    public bool IsActiveLeagueInMidSeason => false;

    public string LastPlayedLeagueName => "";

    /// <summary>The leagues whose requirement the card meets.</summary>
    public IReadOnlyList<string> GetAllValidLeagueFlagCodes(UserFootballer footballer) => [];

    public Task<ELeagueInitializationResult> FetchLeagueConfigs(CancellationToken token) => Task.FromResult(ELeagueInitializationResult.Error);
}

/*
 * Asks whether this build must be updated and which version is recommended; no player is needed,
 * so it can run before sign-in.
 */
namespace Velmora.Game.Backend;

/// <summary>Whether this build may still play.</summary>
public sealed class CheckForceUpdateQuery() : BackendQuery<VersionCheck>(
    "init.versionCheck", "query Init { init { versionCheck { mustUpdate recommendedVersion } } }")
{
    public override bool NeedsPlayer => false;

    public override bool IsQuiet => true;
}

public sealed record VersionCheck(bool MustUpdate, string RecommendedVersion);

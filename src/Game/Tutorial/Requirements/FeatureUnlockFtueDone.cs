/*
 * Maps each feature to one completion time in the player's details and is met once that time is
 * set.
 */
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Tutorial;

public enum FeatureUnlockType
{
    Stamina = 0,
    CardSkills = 1,
}

/// <summary>The server has given the gift that goes with the feature's lesson.</summary>
public sealed class FeatureUnlockFtueDone : FtueRequirement
{
    [Inject] readonly PlayerManager _player = null!;

    public required FeatureUnlockType FeatureUnlockType { get; init; }

    /// <summary>
    /// Without user details the time is null and the answer no, as for a value outside the enum.
    /// </summary>
    public override bool IsMet() => FeatureUnlockType switch
    {
        FeatureUnlockType.Stamina => _player.GetUserDetails()?.FtueStaminaTutorialCompletedAt != null,
        FeatureUnlockType.CardSkills => _player.GetUserDetails()?.FtueCardSkillsTutorialCompletedAt != null,
        _ => false,
    };
}

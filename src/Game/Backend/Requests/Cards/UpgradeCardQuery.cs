namespace Velmora.Game.Backend;

/// <summary>Raises a card by one level. Experience that is missing is bought when the price for it is sent along; the server checks that price.</summary>
public sealed class UpgradeCardQuery(string userCardId, string? skillSelectionId, FastTrack? fastTrackUpgrade = null) : BackendMutation<UpgradedCard>(
    "cards.upgrade",
    """
    mutation UserCardUpgradeMutation ($input:UpgradeUserCardInput!) { cards { upgrade(input: $input) {
      cardName
      skills {
        level xp maxXp isCardUpgradeable
        upgradeRequirements { xp coins gems }
        skills { level active availableSkills { id name tier } chosenSkill { id name tier } }
      }
    } } }
    """,
    new { input = new { userCardId, skillSelectionId, fastTrackUpgrade } })
{
    public override bool IsQuiet => true;
}

public sealed record UpgradedCard(string CardName, SkillStats Skills);

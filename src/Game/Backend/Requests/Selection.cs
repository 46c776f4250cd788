/*
 * Holds the field lists for users, clubs, cards, footballers and squads that requests splice into
 * their documents. Larger lists embed smaller ones: Footballer contains Card, which contains
 * Skill, and Squad contains ActiveTraits and TeamStats. Each is a bare list or a complete named
 * block, so check which before adding braces around it. Since they are constants, whatever is
 * embedded in them must be a constant too.
 */
namespace Velmora.Game.Backend;

/// <summary>What requests select of the records that several of them ask for.</summary>
static class Selection
{
    public const string UserDetails = """
        coreId platformId username inviteCode email ftueCompleted profilePictureUrl createdAt language
        ftueStaminaTutorialCompletedAt ftueCardSkillsTutorialCompletedAt
        """;

    /// <summary>
    /// A bare list: the caller writes the field and its braces, as in squadClubInfo { ... }.
    /// </summary>
    public const string Club = "id name crestId crestUrl primaryColor secondaryColor";

    public const string Ranking = "tierId tierName division pointsToNextTier currentPoints nextTierName";

    public const string Wallet = "totalBalance availableBalance fundsOnHold fundsOnHoldDeposit currency";

    /// <summary>
    /// Unlike its neighbours above, this already includes its field name and braces, so it goes in
    /// as it stands.
    /// </summary>
    public const string Boosters = "boosters { quantity boosterType rewardCap }";

    public const string DivisionTier = "id name division rank pointsRequired rewards { kind value }";

    /// <summary>
    /// Private, since it is needed only inside Card, once for the available skills and once for the
    /// chosen one.
    /// </summary>
    const string Skill = "id name tier locaKeyName locaKeyDescription effects { target value isPercentage mechanic }";

    /// <summary>
    /// The outer skills object holds the card's level and XP, and the inner one holds the entries
    /// with their choices. A field added here also enlarges each answer that lists footballers,
    /// pack contents or redeemed gifts.
    /// </summary>
    public const string Card = $$"""
        userCardId cardName description imageHash edition template rarity overallRating serialNumber
        primaryPitchArea secondaryPitchAreas applicableCollectionSetIds collectionSetId
        headshotSource { baseUrl hash }
        proRataStats { attack defense pressing possession }
        boostStats { attack defense pressing possession overallRating }
        player { id position firstName lastName birthDate country countryCode leagueCountry gender }
        skills {
          level xp maxXp isCardUpgradeable
          upgradeRequirements { xp coins gems }
          skills { level active availableSkills { {{Skill}} } chosenSkill { {{Skill}} } }
        }
        """;

    /// <summary>
    /// Adds to a card what changes through play: stamina, bookings, suspension and injury. Refill
    /// prices appear twice, once for stamina and once within an injury.
    /// </summary>
    public const string Footballer = $$"""
        id stamina staminaUiColor
        staminaRefillPrices { price currency }
        statuses {
          cards { competition color eventTime matchId }
          suspension { competition matchesLeft suspendedUntil }
          injury { expiration eventTime refillPrices { price currency } }
        }
        cardData { {{Card}} }
        """;

    public const string TeamStats = "teamOvr teamAtk teamPre teamPos teamDef teamStamina";

    /// <summary>
    /// Meant to stand inside a traits block, as Squad does.
    /// </summary>
    public const string ActiveTraits = "activeTraits { id activationFactors { footballerIds } }";

    /// <summary>
    /// The roster gives each footballer's id and place on the pitch but no card, so the footballers
    /// have to be selected separately and matched by id.
    /// </summary>
    public const string Squad = $$"""
        id name
        roster { footballerId pitchArea positionalLane pitchAreaRelativeCoords { x y } }
        traits { {{ActiveTraits}} }
        {{TeamStats}}
        teamStaminaEffects { atk pre pos def ovr uiColor }
        staminaRefillPrices { price currency }
        """;
}

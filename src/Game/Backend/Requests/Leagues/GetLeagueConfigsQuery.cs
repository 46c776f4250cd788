namespace Velmora.Game.Backend;

/// <summary>The whole ladder.</summary>
public sealed class GetLeagueConfigsQuery() : BackendQuery<List<LeaguesRegion>>(
    "init.leagues",
    """
    query Init { init { leagues { name nameLocalizationKey artAsset mapCoordinates { x y } leagues {
      id name nameLocalizationKey leagueRewardDisplay leagueAssetId leagueRewardTrack leagueCountryCode squadBuildingBackground startTime endTime
      initialUnlockRequirement { objectiveType objectiveTargetType objectiveTarget objectiveLocalisationKey sourceLeague }
      tiers {
        id leagueId name tier matchesPerSeason seasonRewardTrack opponentSquadIds quickMatchBackground targetTeamOvr
        tierRequirement {
          name minimumClubLevel previousSeasonPoints unlockedLeagueIds completedTierIds
          cardRequirements { requirementType requirementValue numberOfCards minimumOvr }
        }
        traitsEffects { traitName traitId effectMultiplier }
      }
      story {
        introText cardPack1 cardPack2 cardPack3 cardsFan character { largeImageUrl smallImageUrl name } background textDisplayColor stadiumBackground
        traitsEffects { traitName traitId effectMultiplier }
      }
    } } } }
    """);

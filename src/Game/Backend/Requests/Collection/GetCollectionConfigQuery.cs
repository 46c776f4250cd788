namespace Velmora.Game.Backend;

/// <summary>The album as it is for everybody.</summary>
public sealed class GetCollectionConfigQuery() : BackendQuery<Collections>("init.collections", """
    query Init { init { collections {
      maps { id name startTileId locaKeyName tiles { tileId status setId tileType requiredSetIds coordinates { x y z } completionRewards { kind value } } }
      sets {
        id setType setName amountOfCards status locaKeyName locaKeyDescription
        conditions { ... on CountryDetails { countryName countryCode } }
        specificPlayers {
          id playerId name firstName lastName edition season rarity league leagueCountry countryCode position primaryPitchArea template
          proRataStats { attack defense pressing possession overallRating } headshotSource { baseUrl hash }
        }
      }
    } } }
    """);

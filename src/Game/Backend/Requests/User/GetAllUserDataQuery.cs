/*
 * Loads the signed-in player's details, wallets, footballers and squads, together with general
 * data such as club levels and tiers, in one request. GetAllUserDataResponse has one part for each
 * top-level field of the query. After reading, FindMissingParts tells which members of those parts
 * are still null, so a caller can check the answer before using it.
 */
namespace Velmora.Game.Backend;

/// <summary>Everything that the game needs to know of the player who has signed in.</summary>
public sealed class GetAllUserDataQuery() : BackendQuery<GetAllUserDataResponse>("", $$"""
    query User {
      user {
        userDetails { {{Selection.UserDetails}} }
        userGlobalRanking { {{Selection.Ranking}} }
        userWallets { {{Selection.Wallet}} }
        userBoosters { {{Selection.Boosters}} }
        discoveredTraits { traitId discoveredOn }
        userClub { {{Selection.Club}} }
        userClubProgression { supportersCount level id }
      }
      footballers { userFootballers { {{Selection.Footballer}} } }
      squads { userSquads(includeLeagueSquads: true) { {{Selection.Squad}} createdOn lastUpdated } }
      init {
        matchInteractions
        clubLevels { id neededSupporters rewards { kind value } }
        tiers { {{Selection.DivisionTier}} }
      }
    }
    """)
{
    public override bool IsQuiet => true;
}

/// <summary>
/// The parts start as objects while their members start as null, and FindMissingParts relies on
/// both. If squads is absent from the answer, Squads keeps its initial object, UserSquads is null,
/// and the name "UserSquads" is returned.
/// </summary>
public sealed class GetAllUserDataResponse
{
    public UserPart User { get; set; } = new();
    public FootballersPart Footballers { get; set; } = new();
    public SquadsPart Squads { get; set; } = new();
    public InitPart Init { get; set; } = new();

    /// <summary>The names of the parts that did not come: without them the game can't be played.</summary>
    public IEnumerable<string> FindMissingParts() =>
        from part in new object[] { User, Footballers, Squads, Init }
        from member in part.GetType().GetProperties()
        where member.GetValue(part) == null
        select member.Name;

    /// <summary>
    /// FindMissingParts reads these properties by reflection, so a nullable one added here becomes
    /// required at once. A value type would never be reported.
    /// </summary>
    public sealed class UserPart
    {
        public UserDetails UserDetails { get; set; } = null!;
        public UserGlobalRanking UserGlobalRanking { get; set; } = null!;
        public List<UserWallet> UserWallets { get; set; } = null!;
        public UserBoosters UserBoosters { get; set; } = null!;
        /// <summary>
        /// An empty list counts as present; only null is missing. Starting it as [] would hide an
        /// absent field.
        /// </summary>
        public List<DiscoveredTrait> DiscoveredTraits { get; set; } = null!;
        public UserClub UserClub { get; set; } = null!;
        public UserClubProgression UserClubProgression { get; set; } = null!;
    }

    public sealed class FootballersPart
    {
        public List<UserFootballer> UserFootballers { get; set; } = null!;
    }

    public sealed class SquadsPart
    {
        /// <summary>
        /// Includes the league squads, because the query fixes includeLeagueSquads to true.
        /// </summary>
        public List<UserSquad> UserSquads { get; set; } = null!;
    }

    public sealed class InitPart
    {
        public List<string> MatchInteractions { get; set; } = null!;
        public List<ClubLevel> ClubLevels { get; set; } = null!;
        public List<DivisionTier> Tiers { get; set; } = null!;
    }
}

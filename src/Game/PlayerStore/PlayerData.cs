using Avalonia.Media;
using Velmora.Game.Backend;

namespace Velmora.Game.PlayerStore;

/// <summary>
/// All that the game knows of one player. A sign-out leaves it behind whole, so that an answer which is still under way can't reach the next player.
/// </summary>
sealed class PlayerData
{
    public UserDetails? Details { get; set; }
    public UserClub? Club { get; set; }
    public IImage? ClubCrest { get; set; }
    public IImage? ProfilePicture { get; set; }
    public UserGlobalRanking? GlobalRanking { get; set; }
    public List<DivisionTier> Tiers { get; set; } = [];
    public bool HasMatchInteractions { get; init; }

    public List<UserWallet> Wallets { get; init; } = [];
    public List<Booster> Boosters { get; init; } = [];

    /// <summary>Cards or balances didn't come, and will soon be asked for again.</summary>
    public bool IsOwed { get; set; }

    public List<UserFootballer> Footballers { get; private set; } = [];

    /// <summary>Cards injured in a match of which the owned cards don't know yet.</summary>
    public HashSet<string> InjuredInMatch { get; } = [];

    public List<UserSquad> Squads { get; private set; } = [];

    /// <summary>Each squad as the server was last known to hold it, under its id: what a failed save goes back to.</summary>
    public Dictionary<string, string> SavedSquads { get; } = [];

    /// <summary>When the server was last asked how tired the cards are.</summary>
    public DateTime ConditionKnownAt { get; set; }

    public string ActiveSquadId { get; set; } = "";
    public string DivisionSquadId { get; set; } = "";
    public bool HasFetchedActiveSquad { get; set; }
    public string? SquadsBeforeMatch { get; set; }
    public ESquadEntryPoint LastSquadEntryPoint { get; set; }
    public DivisionDataContainer? DivisionDataContainer { get; set; }
    public UserSquadById? OpponentSquad { get; set; }

    public List<DiscoveredTrait> DiscoveredTraits { get; init; } = [];
    public Dictionary<int, TacticalTrait> TacticalTraits { get; set; } = [];

    /// <summary>Goes on when the same player's data is loaded anew.</summary>
    public PlayerVisit Visit { get; set; } = new();

    public Experiments Experiments { get; set; } = [];
    public Dictionary<EFeature, FeatureUnlockData> Features { get; set; } = [];

    public void SetFootballers(List<UserFootballer> footballers)
    {
        Footballers = footballers;
        InjuredInMatch.Clear();
        AttachFootballers();
    }

    /// <summary>Puts newer copies in the place of the cards that they are of.</summary>
    public void RenewFootballers(IEnumerable<UserFootballer> renewed)
    {
        var byId = renewed.ToDictionary(footballer => footballer.FootballerId);
        Footballers = [.. Footballers.Select(footballer => byId.GetValueOrDefault(footballer.FootballerId, footballer))];
        InjuredInMatch.ExceptWith(byId.Keys);
        AttachFootballers();
    }

    public void SetSquads(List<UserSquad> squads)
    {
        Squads = squads;
        AttachFootballers();
        foreach (var squad in squads) SavedSquads[squad.Id] = BackendJson.Write(squad);
    }

    /// <summary>Puts a squad in the place of the one with its id. False when there is none.</summary>
    public bool TryReplaceSquad(UserSquad squad, bool isSaved = true)
    {
        var index = Squads.FindIndex(stored => stored.Id == squad.Id);
        if (index < 0) return false;
        AttachFootballers(squad, Footballers);
        Squads[index] = squad;
        if (isSaved) SavedSquads[squad.Id] = BackendJson.Write(squad);
        return true;
    }

    /// <summary>Gives each place on the pitch its card. Substitutes have none.</summary>
    public static void AttachFootballers(UserSquad squad, IEnumerable<UserFootballer> footballers)
    {
        squad.Roster.RemoveAll(entry => entry.PitchArea == nameof(EPitchAreaType.SUB));
        foreach (var entry in squad.Roster) entry.FootballerData = footballers.FirstOrDefault(footballer => footballer.FootballerId == entry.FootballerId);
    }

    void AttachFootballers() => Squads.ForEach(squad => AttachFootballers(squad, Footballers));
}

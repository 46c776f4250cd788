using System.Text.Json.Serialization;
using Velmora.Server.Album;
using Velmora.Server.Content;
using Velmora.Server.Drills;
using Velmora.Server.Events;
using Velmora.Server.Friends;
using Velmora.Server.Leagues;
using Velmora.Server.Matches;
using Velmora.Server.Rewards;
using Velmora.Server.Scout;
using Velmora.Server.Shop;
using Velmora.Server.Swaps;
using Velmora.Server.Tutorial;

namespace Velmora.Server.Players;

/// <summary>All that the server knows of a player: one stored document, and his cards.</summary>
public sealed class Player
{
    Lazy<List<OwnedCard>> _cards = new(new List<OwnedCard>());

    /// <summary>See <see cref="PlayerDocument"/>.</summary>
    public int Version { get; init; } = PlayerDocument.Version;

    public required string Id { get; init; }
    public required string Name { get; set; }
    public required PlayerClub Club { get; init; }
    public required DateTimeOffset Created { get; init; }
    public string Language { get; set; } = "en_US";
    public bool FtueCompleted { get; set; }
    public TutorialProgress Tutorial { get; set; } = new();

    /// <summary>Amounts by <see cref="Currency"/>, boosters too.</summary>
    public Dictionary<string, int> Wallet { get; init; } = [];
    public int Supporters { get; set; }
    public int DivisionPoints { get; set; }

    /// <summary>The club level, and the id of the division's tier, up to which the rewards have been promised.</summary>
    public int RewardedLevel { get; set; } = 1;
    public int RewardedDivision { get; set; }

    [JsonIgnore]
    public List<OwnedCard> Cards { get => _cards.Value; init => _cards = new(value); }
    public List<Squad> Squads { get; init; } = [];
    public Dictionary<int, DateTimeOffset> Traits { get; init; } = [];
    public List<string> UsedCodes { get; init; } = [];
    public Referrals Referrals { get; init; } = new();

    /// <summary>The cards that he has chosen for his profile. He may have parted with some since.</summary>
    public List<string> Pinned { get; set; } = [];

    /// <summary>What waits to be claimed, the oldest first. See <see cref="RewardGiver"/>.</summary>
    public List<RewardBundle> Bundles { get; init; } = [];
    public List<OpenedPack> OpenedPacks { get; init; } = [];
    public Customer Shop { get; init; } = new();
    public ScoutDesk Scout { get; init; } = new();
    public DrillBook Drills { get; init; } = new();
    public Streaks.LoginStreak Streak { get; set; } = new();

    /// <summary>The leagues, tiers and boosts that were claimed.</summary>
    public List<BundledReward> Unlocks { get; init; } = [];

    /// <summary>Those that are open to him. See <see cref="LeagueEntries"/>.</summary>
    public List<PlayerLeague> Leagues { get; init; } = [];
    public AlbumProgress Album { get; init; } = new();
    public PlayerEvents Events { get; init; } = new();

    /// <summary>Those of the last week in which he has placed a card.</summary>
    public List<SwapAttempt> Swaps { get; init; } = [];
    public MatchTicket? MatchTicket { get; set; }
    public LatestMatch? LatestMatch { get; set; }

    /// <summary>The numbers of the partner events in which he takes part and that haven't been settled for him.</summary>
    public SortedSet<int> OpenPartnerEvents { get; init; } = [];

    /// <summary>A text that the client keeps here and the server doesn't read.</summary>
    public string? ClientState { get; set; }

    /// <summary>How often chance has decided something: the next decision follows from this number, the id and the server's secret.</summary>
    public int Draws { get; set; }

    /// <summary>No guide will lead him, and her gifts aren't his.</summary>
    public void PassTutorials() => (FtueCompleted, Tutorial.StaminaAt, Tutorial.UpgradeAt) = (true, Created, Created);

    /// <summary>The one for short matches.</summary>
    public Squad DivisionSquad() => Squads.First(squad => squad.League is null);

    /// <summary>The ids of the cards in a squad or in the album: he can't part with them.</summary>
    public HashSet<string?> CardsInUse() =>
        [.. Squads.SelectMany(squad => squad.Roster).Select(place => place.Card), .. Cards.Where(card => card.Set is not null).Select(card => card.Id)];

    /// <param name="kind">A league or a tier, as <see cref="RewardKind"/> names them.</param>
    public bool HasUnlocked(string kind, int id) => Unlocks.Exists(unlock => unlock.Kind == kind && unlock.Value == $"{id}");

    /// <summary>A change that never asks for his cards needs no copy of them.</summary>
    internal bool HasTouchedCards => _cards.IsValueCreated;

    internal void SetCards(Lazy<List<OwnedCard>> cards) => _cards = cards;

    public int Amount(string currency) => Wallet.GetValueOrDefault(currency);

    public void Earn(string currency, int amount) => Wallet[currency] = Amount(currency) + amount;

    /// <summary>Takes the whole price, or nothing.</summary>
    public bool Pay(Cost cost)
    {
        if (Amount(cost.Currency) < cost.Price)
            return false;
        Earn(cost.Currency, -cost.Price);
        return true;
    }
}

public sealed record Cost(int Price, string Currency);

/// <param name="Crest">The art seed of crest, shirt and stadium.</param>
public sealed record PlayerClub(string Id, string Crest)
{
    public required string Name { get; set; }
}

/// <summary>Cards are copied and compared member by member, so a member is replaced and never changed inside: no List, no class with setters.</summary>
public sealed record OwnedCard
{
    public required string Id { get; init; }
    public required int Footballer { get; init; }
    public int Level { get; set; } = 1;
    public int Xp { get; set; }

    /// <summary>What matches have brought on <see cref="XpDay"/>.</summary>
    public int XpOfDay { get; set; }
    public DateOnly XpDay { get; set; }

    /// <summary>The skills won, from level 2 on.</summary>
    public IReadOnlyList<string> Skills { get; set; } = [];

    /// <summary>As it was at <see cref="StaminaAt"/>; it has grown since.</summary>
    public double Stamina { get; set; } = 100;
    public DateTimeOffset StaminaAt { get; set; }
    public Injury? Injury { get; set; }

    /// <summary>The set of the album in which it lies. It still plays, but must not be sold or given away.</summary>
    public int? Set { get; set; }

    public bool IsInjured(DateTimeOffset now) => Injury?.Until > now;

    public override int GetHashCode() => Id.GetHashCode();
}

public sealed record Injury(DateTimeOffset From, DateTimeOffset Until);

public sealed class Squad
{
    public required string Id { get; init; }
    public required string Name { get; set; }
    public required DateTimeOffset Created { get; init; }
    public DateTimeOffset Updated { get; set; }
    public int? League { get; init; }
    public List<SquadPlace> Roster { get; set; } = [];

    /// <summary>Puts cards on these places, each lane from left to right.</summary>
    public static List<SquadPlace> Line(IEnumerable<OwnedCard> cards, IEnumerable<string> areas) =>
    [
        .. cards.Zip(areas).GroupBy(place => Lanes.Of(place.Second))
            .SelectMany(lane => lane.Select((place, i) => new SquadPlace(place.First.Id, place.Second, (i + 1) / 10.0, 0))),
    ];
}

/// <param name="Card">The owned card; null for an empty place.</param>
/// <param name="X">Its order within the lane: 0.1, 0.2 and so on.</param>
public sealed record SquadPlace(string? Card, string Area, double X, double Y);

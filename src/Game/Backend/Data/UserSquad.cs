using Avalonia.Media;
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A squad: who stands where, and what that makes of the team.</summary>
public class UserSquad
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public List<SquadRosterEntry> Roster { get; set; } = [];
    public Traits Traits { get; set; } = new();

    /// <summary>The server's own text.</summary>
    public string CreatedOn { get; set; } = "";

    /// <summary>The server's own text.</summary>
    public string LastUpdated { get; set; } = "";

    public int TeamOvr { get; set; }
    public int TeamAtk { get; set; }
    public int TeamPre { get; set; }
    public int TeamPos { get; set; }
    public int TeamDef { get; set; }

    /// <summary>From 0 to 100.</summary>
    public int TeamStamina { get; set; }

    public TeamStaminaEffects? TeamStaminaEffects { get; set; }

    /// <summary>What it costs to refill the whole squad.</summary>
    public List<StaminaRefillPrice> StaminaRefillPrices { get; set; } = [];

    [JsonIgnore]
    public IImage? ClubCrest { get; set; }

    /// <summary>The owner's picture.</summary>
    [JsonIgnore]
    public IImage? Profile { get; set; }

    /// <summary>The server knows more than this copy. It never sends this itself.</summary>
    public bool NeedToBeRefreshed { get; set; }

    [JsonIgnore]
    public float TeamStaminaPercentage => TeamStamina / 100f;

    [JsonIgnore]
    public StaminaThreshold TeamStaminaThreshold => StaminaThresholds.FromColor(TeamStaminaEffects?.UiColor);
}

/// <summary>A squad that was asked for by its id, with its owner's club.</summary>
public sealed class UserSquadById : UserSquad
{
    public SquadClubInfo? SquadClubInfo { get; set; }
}

/// <summary>What the squad's stamina does to its stats.</summary>
public sealed class TeamStaminaEffects
{
    public int Atk { get; set; }
    public int Pre { get; set; }
    public int Pos { get; set; }
    public int Def { get; set; }
    public int Ovr { get; set; }
    public string UiColor { get; set; } = "";
}

/// <summary>What a squad update returns.</summary>
public sealed class UpdatedSquad
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public DateTime CreatedOn { get; set; }
    public DateTime LastUpdated { get; set; }
}

/// <summary>The result of refilling stamina, with what was charged for it.</summary>
public sealed class RefillStamina
{
    public bool IsSuccess { get; set; }
    public StaminaRefillPrice? Price { get; set; }
}

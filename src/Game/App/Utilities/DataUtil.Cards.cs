using Velmora.Game.Backend;

namespace Velmora.Game.App;

/// <summary>Positions, stats and doubles of cards.</summary>
public static partial class DataUtil
{
    public static EPitchLaneType ToPitchLaneFromArea(EPitchAreaType area) => area switch
    {
        EPitchAreaType.GK => EPitchLaneType.GKP,
        EPitchAreaType.LB or EPitchAreaType.CB or EPitchAreaType.RB => EPitchLaneType.DEF,
        >= EPitchAreaType.LM and <= EPitchAreaType.RM => EPitchLaneType.MID,
        _ => EPitchLaneType.FWD,
    };

    /// <summary>Where a card of this area is at home on the pitch: who plays before or behind the centre counts as the centre.</summary>
    public static EPitchAreaType ToPlace(EPitchAreaType area) => area is EPitchAreaType.AM or EPitchAreaType.DM ? EPitchAreaType.CM : area;

    /// <summary>The lane's name for the server's word; three letters are such a name already.</summary>
    public static string ToPositionAcronym(string position) => position switch
    {
        { Length: 3 } => position,
        "FORWARD" => "FWD",
        "MIDFIELDER" => "MID",
        "DEFENDER" => "DEF",
        "GOALKEEPER" => "GKP",
        _ => "",
    };

    /// <summary>The area as the player reads it.</summary>
    public static string ToPositionAcronym(EPitchAreaType area) => area < EPitchAreaType.SUB ? Terms.Get($"SquadsMenu/PitchLabel{area}") : "";

    public static string PositionFromAcronym(string acronym) => acronym switch
    {
        "FWD" => "FORWARD",
        "MID" => "MIDFIELDER",
        "DEF" => "DEFENDER",
        "GKP" => "GOALKEEPER",
        _ => "",
    };

    /// <summary>The card's own stat, without what its skills add.</summary>
    public static int GetStatValue(CardData card, EFootballerStatType stat) => stat switch
    {
        EFootballerStatType.ATT => card.Stats.Attack,
        EFootballerStatType.DEF => card.Stats.Defense,
        EFootballerStatType.POS => card.Stats.Possession,
        EFootballerStatType.PRE => card.Stats.Pressing,
        _ => 0,
    };

    /// <summary>The stat as the player reads it on a card.</summary>
    public static string ToStatAcronym(EFootballerStatType stat) => stat switch
    {
        EFootballerStatType.ATT => Terms.Get("CardData/Attack_Short"),
        EFootballerStatType.DEF => Terms.Get("CardData/Defense_Short"),
        EFootballerStatType.POS => Terms.Get("CardData/Possession_Short"),
        EFootballerStatType.PRE => Terms.Get("CardData/Pressing_Short"),
        _ => "",
    };

    /// <summary>The same footballer in the same edition.</summary>
    public static bool AreFootballersDuplicates(UserFootballer first, UserFootballer second) =>
        first.CardData.Player.Id == second.CardData.Player.Id && first.CardData.Edition == second.CardData.Edition;

    /// <summary>The first card of each footballer and edition.</summary>
    public static List<UserFootballer> RemoveDuplicates(IEnumerable<UserFootballer> footballers) =>
        [.. footballers.DistinctBy(footballer => (footballer.CardData.Player.Id, footballer.CardData.Edition))];

    public static void RemoveSpecificDuplicates(List<UserFootballer> footballers, UserFootballer footballerToRemove) =>
        footballers.RemoveAll(footballer => AreFootballersDuplicates(footballer, footballerToRemove));

    /// <summary>The card that a set asks for by name, to be shown and to be compared with owned ones.</summary>
    public static UserFootballer ParseCollectionSpecificPlayerInFootballerData(TalentScoutCardData wanted)
    {
        var card = wanted.ConvertToCardData();
        (card.UserCardId, card.Rarity, card.Player.Id, card.Player.Country) = (wanted.Id, wanted.Rarity.ToUpperInvariant(), wanted.PlayerId, wanted.LeagueCountry);
        return new() { FootballerId = wanted.Id, CardData = card };
    }
}

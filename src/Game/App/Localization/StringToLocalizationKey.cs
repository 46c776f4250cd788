using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Words of the server that have a term.</summary>
public static class StringToLocalizationKey
{
    static readonly HashSet<string> Divisions = ["Welcome", "Bronze", "Silver", "Gold", "Elite", "Prestige"];

    /// <summary>None for an absent division; an unknown one keeps its name.</summary>
    public static string? LocalizeDivision(string? division)
    {
        if (string.IsNullOrEmpty(division)) return null;
        if (Divisions.Contains(division)) return Terms.Get($"GlobalRankingMenu/DivisionName{division}");
        TinyLog.Error("LocalizeDivision || Loc key not found for division [{0}]", division);
        return Terms.Get(division);
    }

    /// <summary>The game's own guide is spelt in each language's letters; the guides of other leagues keep their names.</summary>
    public static string LocalizeGuide(string name) => name == "Brisa" ? Terms.Get("FTUE/GuideName") : name;
}

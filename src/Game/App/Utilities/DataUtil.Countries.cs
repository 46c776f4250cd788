using Avalonia.Media;
using Velmora.Art;

namespace Velmora.Game.App;

/// <summary>Countries and editions in the player's language. The country names are the server's.</summary>
public static partial class DataUtil
{
    public static string ToCountryAdj(string country) => LeagueTerm(country) == null ? "" : Terms.Get($"Leagues/CountryAdj/{country}");

    public static string ToCountryLeague(string country) => LeagueTerm(country) is { } term ? Terms.Get(term) : "";

    public static string ToSpecialEventEdition(string edition) => edition == "Div Izize Varuv OVA 2025" ? Terms.Get("Editions/Name/TheWorldStageMVP") : "";

    /// <summary>Nothing for the leagues that belong to no country.</summary>
    public static string? LocalizedCountryFromCountryCode(string? code) =>
        code is null or "" or "U23" or "O30" or "FTUE" ? null : Terms.Get($"Nationalities/{code.Replace('_', '-')}");

    /// <summary>The flag of a country, or the mark of a league that belongs to none. Nothing for a code that isn't known.</summary>
    public static IImage? CountryCodeToFlag(string? code) => code?.Replace('_', '-') is { } known && Flags.Knows(known) ? Pictures.Flag(known) : null;

    static string? LeagueTerm(string country) => country switch
    {
        "England" or "France" or "Italy" or "Spain" => $"Leagues/Leagues_{country}",
        "USA" => "Leagues/Leagues_US",
        "Zambia" => "Leagues/Leagues_FTUE/CountryName",
        _ => null,
    };
}

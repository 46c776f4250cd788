using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

public static class LeagueUtils
{
    const int MostTiers = 5;

    public static string GetTierRomanNumeral(int number) => number is >= 1 and <= MostTiers ? DataUtil.ToRomanNumeral(number) : "";

    /// <summary>Marks the card when it is of the league's country, or of the age that the league asks for.</summary>
    public static void ShowOrHideTierCrest(string countryCode, LeagueService leagues, ICardComponent card)
    {
        if (card.FootballerData is { } footballer && Belongs(footballer)) card.ShowLeagueTierIcon(countryCode);
        else card.HideLeagueTierIcon();

        bool Belongs(UserFootballer footballer) => countryCode is GameConstants.League.YOUTH_LEAGUE_COUNTRY_CODE or GameConstants.League.VETERANS_LEAGUE_COUNTRY_CODE
            ? leagues.GetAllValidLeagueFlagCodes(footballer).Contains(countryCode)
            : footballer.CardData.Player.CountryCode == countryCode;
    }
}

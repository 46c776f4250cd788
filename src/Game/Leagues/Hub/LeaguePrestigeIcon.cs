using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Leagues;

/// <summary>The flag that stands for a league's prestige points. It is hidden for a league that has none.</summary>
public sealed class LeaguePrestigeIcon : Image
{
    public void Init(string? countryCode)
    {
        Source = DataUtil.CountryCodeToFlag(countryCode);
        IsVisible = Source != null;
    }
}

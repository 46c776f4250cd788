using Avalonia;

namespace Velmora.Game.Leagues;

/// <param name="Id">The server's name for it.</param>
/// <param name="Leagues">By rising id.</param>
public sealed record RegionConfig(string Id, string NameLocalizationKey, Point WorldMapCoordinates, List<LeagueConfig> Leagues)
{
    public string Name => Id;
}

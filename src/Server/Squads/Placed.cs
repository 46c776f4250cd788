using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Squads;

/// <summary>A card and the place where it plays.</summary>
public sealed record Placed(OwnedCard Card, string Area)
{
    public string Lane => Lanes.Of(Area);
}

using Velmora.Game.Backend;

namespace Velmora.Game.Home;

/// <summary>There is no album yet, so the inspector has no option that shows a card's sets.</summary>
public sealed class CardInspectorCollectionPanelHandler
{
    public void Init(UserFootballer footballer, bool isBoardEnabled)
    {
    }

    /// <summary>The first panel of a card that comes from the album's board.</summary>
    public void Open()
    {
    }
}

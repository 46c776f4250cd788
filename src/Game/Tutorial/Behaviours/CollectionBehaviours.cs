using Avalonia.Controls;
using Velmora.Game.Collection;
using Velmora.Game.Rewards;

namespace Velmora.Game.Tutorial;

/// <summary>The album's tab. The step that the press begins leads there.</summary>
public sealed class FtueCollectionTabButtonBehaviour : FtueButtonBehaviour
{
    public override void Clicked() => Bus.Publish(new StartFtueCollectionSetEvent());
}

/// <summary>The tile to which the board has travelled.</summary>
public sealed class FtueCollectionSetTileButtonBehaviour : BaseFtueBehaviour
{
    [Inject] readonly CollectionBoardService _boards = null!;

    public override void Clicked() => _boards.ActiveBoard?.OpenTutorialTile();

    protected override Control? FindTarget() => _boards.ActiveBoard?.ActiveTile;
}

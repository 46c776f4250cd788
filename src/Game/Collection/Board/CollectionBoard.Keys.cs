using Avalonia;
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Collection;

// The arrows move a frame from tile to tile and the board under it, Enter opens, plus and minus zoom. While a card waits, left and right go from set to set.
public sealed partial class CollectionBoard
{
    /// <summary>As two notches of the wheel.</summary>
    const double KeyZoom = 120;

    [Inject] readonly PlayerManager _player = null!;

    Hexagon? _cursor;

    /// <summary>Rows are shifted against each other: going up and down keeps close to this line.</summary>
    double _column;

    /// <summary>A key that the screen has no use for, while nothing covers the board.</summary>
    public void HandleKey(KeyEventArgs press)
    {
        SkipIntro();
        if (press.Key is Key.Enter or Key.Space && (ActiveTile ?? _cursor) is { } chosen) Choose(chosen);
        else if (press.Key is Key.Left or Key.Right && ActiveTile != null && _player.GetFtueCompletionStatus()) GoToSet(press.KeyIn(this) == Key.Left ? -1 : 1);
        else if (!CanInteract) return;
        else if (press.Key is Key.Add or Key.OemPlus) _camera.Zoom(-KeyZoom);
        else if (press.Key is Key.Subtract or Key.OemMinus) _camera.Zoom(KeyZoom);
        else if (DirectionOf(press.KeyIn(this)) is { } direction) MoveCursor(direction);
        else return;
        press.Handled = true;
        FollowCamera();
    }

    static Vector? DirectionOf(Key key) => key switch
    {
        Key.Left => new(-1, 0),
        Key.Right => new(1, 0),
        Key.Up => new(0, -1),
        Key.Down => new(0, 1),
        _ => null,
    };

    Hexagon? NearestToCamera() => Hexagons.MinBy(hexagon => Point.Distance(hexagon.Position, _camera.Position));

    void MoveCursor(Vector direction)
    {
        if (_cursor == null) ShowCursor(NearestToCamera());
        if (_cursor is not { } from) return;
        var (isUpright, column) = (direction.X == 0, _column);
        var next = Hexagons.Where(hexagon => LiesTowards(hexagon.Position - from.Position, direction))
            .MinBy(hexagon => Point.Distance(hexagon.Position, from.Position) + (isUpright ? Math.Abs(hexagon.Position.X - column) / 2 : 0)) ?? from;
        ShowCursor(next);
        if (isUpright) _column = column;
        // a button that Tab has reached would take the next Enter
        if (!IsFocused) Focus(NavigationMethod.Tab);
        LeaveActiveTileSet();
        _camera.PanTo(next.Position);
    }

    static bool LiesTowards(Vector way, Vector direction) => Vector.Dot(way, direction) > Math.Abs(Vector.Cross(way, direction));

    void ShowCursor(Hexagon? hexagon)
    {
        if (hexagon == _cursor) return;
        _cursor?.Classes.Remove("cursor");
        hexagon?.Classes.Add("cursor");
        (_cursor, _column) = (hexagon, hexagon?.Position.X ?? 0);
    }
}

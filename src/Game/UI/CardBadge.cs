using Avalonia.Media;

namespace Velmora.Game;

/// <summary>A mark that hangs on the card's upper edge: can be upgraded, new, wanted by a set.</summary>
public sealed record CardBadge(Geometry Icon, IBrush Fill);

using Avalonia;
using Avalonia.Controls;

namespace Velmora.Game.App;

// Positions and distances are in units of the stage; y grows downwards.

/// <summary>What lies under the pointer, front first: interface elements in one list, cards and board tiles in the other.</summary>
public sealed record InputRaycast(IReadOnlyList<Control> List2D, IReadOnlyList<Control> List3D)
{
    public static InputRaycast Nothing { get; } = new([], []);
}

/// <summary>A short press that stayed in its place.</summary>
public sealed record InputTouchPressEvent(Point Position, InputRaycast Raycast);

/// <summary>Follows the press event of the second tap.</summary>
public sealed record InputDoubleTapEvent(Point Position, InputRaycast Raycast);

/// <summary>The player holds what lies under the pointer, or begins to drag it: position and hits are those of the press.</summary>
public sealed record InputTouchHoldStartEvent(Point Position, InputRaycast Raycast);

/// <summary>Ends every press, before its tap or swipe. That of a hold comes also when input was blocked or the pointer taken away meanwhile.</summary>
public sealed record InputTouchHoldReleaseEvent(Point Position, InputRaycast Raycast);

/// <summary>A press that moved fast has ended. Position and hits are those of the press; each part of the direction is -1, 0 or 1.</summary>
public sealed record InputTouchSwipeEvent(Point Position, InputRaycast Raycast, Vector Direction);

/// <summary>How far the pressed pointer moved in this frame.</summary>
public sealed record InputTouchSwipingEvent(Vector Delta);

/// <summary>Positive makes things smaller, as fingers that close do.</summary>
public sealed record ZoomEvent(double Delta);

public sealed record CancelZoomEvent;

namespace Velmora.Game.UI;

/// <summary>A press has begun on a swipe zone.</summary>
public readonly record struct SwipableScreenInputEnter;

/// <summary>The press has moved far enough to be a swipe.</summary>
public readonly record struct SwipableScreenBeginSwipeEvent;

/// <summary>How far the swipe has come: 1 makes it count. X is negative to the left, Y positive upwards.</summary>
public readonly record struct SwipableScreenInputEvent(float XValue, float YValue, bool IsSwipeUp, ESwipeDirection Direction);

/// <summary>The swipe is over. Its direction tells something only when it was completed.</summary>
public readonly record struct SwipableScreenInputExit(bool IsCompleted, ESwipeDirection Direction);

/// <summary>What was swiped has left the stage.</summary>
public readonly record struct SwipeAnimCompleted(ESwipeDirection Direction);

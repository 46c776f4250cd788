using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>The ball that the player pulls to the side of his choice. It has the class <c>grabbed</c> while he holds it.</summary>
public sealed class VersusEvenSwipableSelector : SwipableObject
{
    public void Init(InputSwipeHandler handler)
    {
        Follow(handler);
        handler.Swiping += _ => Classes.Set("grabbed", true);
        handler.Swiped += _ => Classes.Set("grabbed", false);
    }
}

using Avalonia;
using Avalonia.Controls;
using Avalonia.Layout;
using Velmora.Game.Framework;
using Velmora.Game.Matches;

namespace Velmora.Game.MatchScreens;

/// <summary>The place of a key event in its list, with the class <c>own</c> for one of the player's side. It gets its cards when it comes into sight.</summary>
public sealed class KeyEventRow : Decorator
{
    readonly ISceneObjectInstantiator _instantiator;

    public KeyEventRow(KeyEventData keyEvent, ISceneObjectInstantiator instantiator)
    {
        (KeyEvent, _instantiator) = (keyEvent, instantiator);
        Classes.Set("own", keyEvent.IsHome);
        EffectiveViewportChanged += FillInSight;
    }

    public KeyEventData KeyEvent { get; }

    void FillInSight(object? sender, EffectiveViewportChangedEventArgs sight)
    {
        if (Child != null || !sight.EffectiveViewport.Intersects(new Rect(Bounds.Size))) return;
        var entry = _instantiator.Instantiate<ShortMatchExperienceEntryView>();
        Child = entry;
        entry.SetKeyEventState(KeyEvent);
    }
}

using Avalonia.Controls;

namespace Velmora.Game.Framework;

/// <summary>Makes new objects for the scene. They and everything inside them get the services of the game state that is current at that moment.</summary>
public interface ISceneObjectInstantiator
{
    Control Instantiate(Template template);

    T Instantiate<T>() where T : Control, new() => (T)Instantiate(Template.Of<T>());
}

using Avalonia.Controls;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>The scene in which the whole game is played: it holds the views.</summary>
public sealed class MainScene : Decorator, IInjected
{
    public const string Key = "Scenes/Main/SC_Main";

    [Inject] readonly VelmoraViewRoot _views = null!;

    public void OnInjected() => Child = _views;
}

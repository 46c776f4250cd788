using Avalonia;
using Avalonia.Markup.Xaml;

namespace Velmora.Game.Composition;

/// <summary>The look that every window of the game shares. What runs in it is a <see cref="GameRun"/>.</summary>
public partial class GameApp : Application
{
    public override void Initialize() => AvaloniaXamlLoader.Load(this);
}

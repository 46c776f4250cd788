using Avalonia.Controls;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>The screens for which there is no tab. Each entry leads to the game state in its <c>Tag</c>; a press beside them closes the menu.</summary>
public partial class MoreMenu : UserControl, IInjected
{
    [Inject] readonly IGameStateService _states = null!;

    public MoreMenu()
    {
        InitializeComponent();
        Beside.Click += (_, _) => IsOpen = false;
    }

    public bool IsOpen
    {
        get => IsVisible;
        set
        {
            IsVisible = value;
            Classes.Set("open", value);
        }
    }

    public void OnInjected()
    {
        foreach (var entry in Entries.Children.Cast<Button>())
            entry.Click += (_, _) => Detached.Run(() => _states.SetStateAsync((EGameState)entry.Tag!));
    }
}

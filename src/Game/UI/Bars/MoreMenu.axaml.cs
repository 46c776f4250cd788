using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>The screens for which there is no tab. Each entry leads to the game state in its <c>Tag</c>; a press beside them closes the menu.</summary>
public partial class MoreMenu : UserControl
{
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

    public void Inject(IGameStateService states)
    {
        foreach (var entry in Entries.Children.Cast<Button>())
            entry.Click += (_, _) => Detached.Run(() => states.SetStateAsync((EGameState)entry.Tag!));
    }
}

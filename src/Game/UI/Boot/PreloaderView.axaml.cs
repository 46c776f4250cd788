using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>A splash screen: the title, and the way to the sign-in. The usual start does without it.</summary>
public partial class PreloaderView : VelmoraBaseView
{
    [Inject] readonly IGameStateService _states = null!;

    public PreloaderView()
    {
        InitializeComponent();
        LoginProvider.Click += (_, _) => Detached.Run(() => _states.SetStateAsync(EGameState.Login));
    }
}

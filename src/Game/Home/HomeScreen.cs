using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <param name="Screen">Which of the two is the player's home.</param>
public sealed record HomeConfig(EHomeScreen Screen);

/// <summary>What the rest of the game knows of home, whichever screen it is.</summary>
public abstract class HomeScreen : VelmoraBaseView
{
    /// <summary>Nothing here can be pressed before everything that greets the player is over.</summary>
    public abstract bool ReadyToPlay { get; set; }

    public override bool IsQuiet => ReadyToPlay;

    /// <summary>Its main button still waits for the server.</summary>
    public virtual bool IsLoading => false;

    /// <summary>For a screen that lies over home. What it has done to the squad's cards is seen when home comes back.</summary>
    public abstract void SetCanvasGroupActive(bool isActive);

    /// <summary>The same for whichever home is open, if any.</summary>
    public static void SetActive(IViewService views, bool isActive)
    {
        if (views.TryGetView<HomeScreen>(EViewKey.MainMenu, out var home) && home.IsOpen) home.SetCanvasGroupActive(isActive);
    }
}

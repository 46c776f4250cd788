namespace Velmora.Game.Framework;

/// <summary>The two screens that can stand under <see cref="EViewKey.MainMenu"/>.</summary>
public enum EHomeScreen
{
    HomeView,
    MainMenuView,
}

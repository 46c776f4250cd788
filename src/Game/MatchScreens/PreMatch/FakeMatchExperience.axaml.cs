using Velmora.Game.Framework;

namespace Velmora.Game.MatchScreens;

/// <summary>Can stand in the place of a match while screens are tried out.</summary>
public partial class FakeMatchExperience : VelmoraBaseView
{
    [Inject] readonly Bus _bus = null!;

    public FakeMatchExperience() => InitializeComponent();

    protected override void OnInjected() => Back.Click += (_, _) => _bus.Publish(new GameStateChangeEvent(EGameState.MainMenu));
}

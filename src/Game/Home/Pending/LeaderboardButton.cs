using Avalonia.Controls;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Home;

/// <summary>Nobody is ranked yet, so it never has news.</summary>
public sealed class LeaderboardButton : Button
{
    [Inject] readonly PlayerManager _player = null!;

    protected override Type StyleKeyOverride => typeof(Button);

    public void Init() => IsVisible = _player.Experiments.LeaderboardEnabled;
}

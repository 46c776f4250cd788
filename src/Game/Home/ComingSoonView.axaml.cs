using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Home;

/// <param name="Feature">The term with the feature's name.</param>
public sealed record ComingSoonInfo(string Feature);

/// <summary>Stands where a feature will be: the player's own ground, a kind word and the way home.</summary>
public partial class ComingSoonView : VelmoraBaseView<ComingSoonInfo>
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;

    public ComingSoonView() => InitializeComponent();

    protected override void OnInjected()
    {
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        Back.Click += (_, _) => Detached.Run(GoHome);
    }

    protected override Task OnInitializeAsync(ComingSoonInfo args, CancellationToken token)
    {
        Feature.SetTerm(args.Feature);
        return Task.CompletedTask;
    }

    /// <summary>One that lies over a screen doesn't go with its state.</summary>
    async Task GoHome()
    {
        if (Layer != EViewLayer.Background) await _views.DestroyViewAsync(Key);
        if (_states.CurrentStateRp.CurrentValue != EGameState.MainMenu) await _states.SetStateAsync(EGameState.MainMenu);
    }
}

namespace Velmora.Game;

/// <param name="Feature">The term with the feature's name.</param>
public sealed record ComingSoonInfo(string Feature);

/// <summary>Stands where a feature will be: the player's own ground, a kind word and the way home.</summary>
public partial class ComingSoonView : VelmoraBaseView<ComingSoonInfo>
{
    public ComingSoonView() => InitializeComponent();

    public void Inject(PlayerManager player, IGameStateService states)
    {
        Ground.Club = player.GetUserClub()?.CrestId ?? "";
        Back.Click += (_, _) => Detached.Run(() => states.SetStateAsync(EGameState.MainMenu));
    }

    protected override Task OnInitializeAsync(ComingSoonInfo args, CancellationToken token)
    {
        Feature.SetTerm(args.Feature);
        return Task.CompletedTask;
    }
}

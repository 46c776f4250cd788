using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Home;

/// <summary>Leads to the training of the chosen league's squad. It tells how many cards can rise, and how long their discount lasts.</summary>
public partial class HomeTrainingWidget : HomeWidget
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly CardUpgradeService _upgrades = null!;
    [Inject] readonly IViewService _views = null!;

    TrainingViewInfo _squad = new();

    public HomeTrainingWidget()
    {
        InitializeComponent();
        Training.Click += (_, _) => Detached.Run(() => _views.ShowViewAsync(EViewKey.Training, _squad));
    }

    public override void Init()
    {
        base.Init();
        IsActive = _player.Experiments.TrainingEnabled;
    }

    public Task Follow() => Follow(_squad);

    /// <param name="squad">Without an id while the league's squad isn't known or can't be played: then the tile waits.</param>
    public async Task Follow(TrainingViewInfo squad)
    {
        Training.IsEnabled = squad.SquadId != null;
        Ready.IsVisible = Timer.IsVisible = false;
        _squad = squad;
        if (!IsActive || squad.SquadId is not { } squadId) return;
        var ready = _player.GetFootballerSquad(squadId: squadId).Count(footballer => footballer.CardData.IsReadyToUpgrade());
        (Ready.IsVisible, ReadyCount.Text) = (ready > 0, $"{ready}");
        if (_upgrades.GetDiscountedSquad(squadId) == null) await _upgrades.FetchDiscountedCards();
        if (squad == _squad && this.IsAlive() && _upgrades.GetDiscountedSquad(squadId)?.EndTime is { } end) Timer.Init(end);
    }

    /// <summary>This tile is never locked.</summary>
    protected override async Task OnArrived()
    {
        if (!_player.JustGainedXp) return;
        _player.JustGainedXp = false;
        await Animator.PlayAsync("GainPoints", Durations.Feast);
    }
}

using Avalonia.Controls;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>Stands in the place of the tabs while the player is on his way to a division match: his rank, its rewards, and the way home.</summary>
public partial class SquadDivisionPanel : Border
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly Bus _bus = null!;

    public SquadDivisionPanel()
    {
        InitializeComponent();
        DivisionRewards.Click += (_, _) => _bus.Publish(new GameStateChangeEvent(EGameState.Division));
        DivisionsClose.Click += (_, _) => _bus.Publish(new GameStateChangeEvent(EGameState.MainMenu));
    }

    /// <summary>Without a ladder the panel stays away.</summary>
    public void Show(DivisionDataContainer? ladder)
    {
        IsVisible = ladder != null;
        if (ladder == null) return;
        _bars.TabBarVisibility.Value = false;
        Info.IsVisible = true;
        News.IsVisible = _player.ShouldShowRedDotNotificationDivisionsRewards(_rewards.IsRewardClaimed);
        if (_player.GetUserGlobalRanking() is not { Division.Length: > 0 } ranking) return;
        Label.Text = _player.GetTierName(ranking.Division, ranking.TierId);
        Crest.Source = ladder.DivisionDatas.Find(division => division.DivisionName == ranking.Division)?.DivisionSprite;
    }
}

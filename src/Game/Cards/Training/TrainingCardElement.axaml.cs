using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Cards;

/// <summary>One card of the training screen, with the price of its next level or the experience that it still needs.</summary>
public partial class TrainingCardElement : UserControl
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly CardUpgradeService _upgrades = null!;

    public TrainingCardElement() => InitializeComponent();

    public UserFootballer Footballer { get; private set; } = null!;

    public EUpgradedState UpgradeState { get; private set; }

    public void Init(UserFootballer footballer)
    {
        Footballer = footballer;
        Holder.CreateCard(footballer);
        Refresh();
    }

    public void OnUpgradeClicked() => Upgrade.Press();

    /// <summary>Shows the card as it is now, with what the player can pay now.</summary>
    public void Refresh()
    {
        Footballer = _player.GetFootballerById(Footballer.FootballerId) ?? Footballer;
        var card = Footballer.CardData;
        UpgradeState = _upgrades.IsCardMaxLevel(card) ? EUpgradedState.FullyUpgraded
            : _upgrades.IsMissingExp(card) ? EUpgradedState.NotUpgradable
            : EUpgradedState.Upgradable;
        Holder.Card!.SetData(Footballer);
        Upgrade.IsVisible = UpgradeState == EUpgradedState.Upgradable;
        Upgrade.SetCost(CurrencyType.COINS, _upgrades.GetCost(card), !_upgrades.IsMissingCoins(card));
        DiscountedBadge.IsVisible = Upgrade.IsVisible && _upgrades.GetDiscount(card) != null;
        Discount.Text = $"−{_upgrades.GetDiscount(card)}{Terms.Spoken.PercentSign}";
        Progress.IsVisible = UpgradeState == EUpgradedState.NotUpgradable;
        XpGauge.Value = _upgrades.BaseXp.GetShare(card);
        MissingXp.SetTerm("Popups/Card_Upgrade/XPRemaining", ("PARAM_VALUE", DataUtil.ToAmountText(_upgrades.GetRemainingExp(card))));
    }

    public void PlayIn() => Classes.Add("in");
}

/// <summary>How far a card of the training screen has come; the order of the screen's groups.</summary>
public enum EUpgradedState
{
    Upgradable = 1,
    NotUpgradable = 3,
    FullyUpgraded = 4,
}

using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>One answer to the opponent's tactic, or the place of one that a higher club level opens.</summary>
public partial class QuickMatchTacticsOption : Button
{
    [Inject] readonly PlayerManager _player = null!;

    public QuickMatchTacticsOption() => InitializeComponent();

    public AvailableTacticsForPlayer? Tactic { get; private set; }

    protected override Type StyleKeyOverride => typeof(Button);

    public void Init(AvailableTacticsForPlayer? availableTactic, int requiredClubLevelForPaidTactic)
    {
        Tactic = availableTactic;
        var price = Tactic?.Price;
        var isShort = price != null && _player.GetUserUserCurrency(price.Currency) < price.Price;
        IsEnabled = Tactic != null && !isShort;
        Classes.Remove("Pressed");
        Classes.Set("short", isShort);
        Classes.Set("closed", Tactic == null);
        (Offer.IsVisible, Lock.IsVisible, Price.IsVisible, Free.IsVisible) = (Tactic != null, Tactic == null, price != null, price == null);
        LockText.SetTerm("LeagueTactics/LockedUntil", ("PARAM_VALUE", requiredClubLevelForPaidTactic));
        QuickMatchTacticsStat.Fill(Stats, Tactic?.TeamStatModifier);
        if (Tactic != null) Title.SetTerm(Tactic.NameLocaKey);
        if (price != null) (Price.Icon, Price.Text) = (RewardUtils.GetCurrencySprite(price.Currency), DataUtil.ToAmountText(price.Price));
    }
}

/*
 * A button that shows one offered tactic with its price, or a lock when there is none. Init sets
 * its whole state from the offer and the player's wallet, and can be called again for the next
 * offer; the tactics panel later reads Tactic to learn what was picked.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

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
        // A price equal to the wallet can still be paid: with 50 asked, 50 is enough and 49
        // disables the button.
        var isShort = price != null && _player.GetUserUserCurrency(price.Currency) < price.Price;
        IsEnabled = Tactic != null && !isShort;
        // Enter takes the first that costs nothing
        IsDefault = Tactic != null && price == null;
        // The tactics panel adds this class when the option is taken, and the same button serves
        // the next offer.
        Classes.Remove("Pressed");
        Classes.Set("patient", price != null);
        Classes.Set("short", isShort);
        Classes.Set("closed", Tactic == null);
        (Offer.IsVisible, Lock.IsVisible, Price.IsVisible, Free.IsVisible) = (Tactic != null, Tactic == null, price != null, price == null);
        LockText.SetTerm("LeagueTactics/LockedUntil", ("PARAM_VALUE", requiredClubLevelForPaidTactic));
        QuickMatchTacticsStat.Fill(Stats, Tactic?.TeamStatModifier);
        if (Tactic != null) Title.SetTerm(Tactic.NameLocaKey);
        if (price != null) (Price.Icon, Price.Text) = (RewardUtils.GetCurrencySprite(price.Currency), DataUtil.ToAmountText(price.Price));
    }
}

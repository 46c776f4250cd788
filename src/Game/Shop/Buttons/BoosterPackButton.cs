/*
 * Fills the shared ware tile for a booster pack: a bundle shows its quantity text as it is and
 * both piles, a single kind a "×" before the quantity and one pile.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

/// <summary>Boosters of one kind, or of both.</summary>
public sealed class BoosterPackButton : WareButton
{
    public void SetData(BoosterPackShop pack, int index, Action touchAction)
    {
        var isBundle = pack.BoosterType == BoosterPackShop.Bundle;
        // For a bundle this is StaminaRefill, so the first picture shows that pile and the second
        // adds InjuryHeal.
        var kind = pack.BoosterType == BoosterPackShop.Injury ? CurrencyType.InjuryHeal : CurrencyType.StaminaRefill;
        Init(index, _ => touchAction(), doIntro: false);
        SetPrice(Cost, pack.CurrencyType, pack.Price);
        Title.Text = isBundle ? pack.Quantity : $"×{pack.Quantity}";
        Holds.SetTerm(isBundle ? "Boosters/Titles/Bundle" : kind == CurrencyType.InjuryHeal ? "Boosters/Titles/injury_one" : "Boosters/Titles/stamina_one");
        Picture.Source = Paying.PileOf(kind, pack.Count);
        SecondPicture.Source = isBundle ? Paying.PileOf(CurrencyType.InjuryHeal, 1) : null;
    }
}

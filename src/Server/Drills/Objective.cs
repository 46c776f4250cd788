namespace Velmora.Server.Drills;

/// <summary>What a drill can ask for, by the names that clients have texts for. They have texts for more: here is what <see cref="DrillCounter"/> counts.</summary>
static class Objective
{
    public const string Played = "Obj_PlayedMatches_Current", Won = "Obj_WonMatches_Current", Goals = "Obj_Scored", Cards = "Obj_PurchasedCards_Current",
        Purchases = "Obj_PurchasedShopItems", Changes = "Obj_Substitution", Traits = "Obj_ActiveTraits", Gifts = "Obj_GiftedTalent";

    public static readonly string[] All = [Played, Won, Goals, Cards, Purchases, Changes, Traits, Gifts];
}

namespace Velmora.Game.Backend;

/// <summary>One card with a price: a deal of the day, or one that the player can sell.</summary>
public sealed class CardShop
{
    /// <summary>Of a card to sell: that of the owned card.</summary>
    public string ID { get; set; } = "";

    public DateTime StartTime { get; set; }
    public DateTime EndTime { get; set; }
    public int Price { get; set; }
    public CurrencyType Currency { get; set; }
    public bool Purchased { get; set; }
    public UserFootballer UserFootballer { get; set; } = new();

    /// <summary>Of a deal: the id by which it is bought.</summary>
    public string DailyId { get; set; } = "";
}

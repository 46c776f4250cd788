using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Cards;

/// <summary>How tired and hurt cards are, and what helps.</summary>
sealed class Stamina(World world, CardRules cards)
{
    const int Full = 100;

    readonly StaminaRules _rules = world.Economy.Stamina;

    /// <summary>A clock that was set back brings no rest, and takes none.</summary>
    public double Of(OwnedCard card, DateTimeOffset now) =>
        Math.Clamp(card.Stamina + Math.Max(0, (now - card.StaminaAt).TotalHours) * _rules.PerHour, 0, Full);

    public StaminaBand Band(double stamina) => _rules.Bands.First(band => stamina >= band.From);

    /// <summary>That of a team whose values change so much: as long as they don't, it is fresh.</summary>
    public StaminaBand TeamBand(int stats) => _rules.Bands.First(band => stats >= band.Stats);

    /// <summary>For one card; the whole squad has a price of its own.</summary>
    public Cost[] CardPrices => Prices(_rules.RefillCard, Currency.Stamina);

    public Cost[] SquadPrices => Prices(_rules.RefillSquad, Currency.Stamina);

    public Cost[] HealPrices => Prices(world.Economy.Injury.Heal, Currency.Injury);

    public void Refill(OwnedCard card, DateTimeOffset now) => Set(card, Full, now);

    /// <summary>Stamina is told in percent, so a greater store of it shows as a smaller loss.</summary>
    public void Tire(OwnedCard card, double loss, DateTimeOffset now) =>
        Set(card, Math.Max(0, Of(card, now) - loss * cards.Factor(card, "STAMINA_CONSUMPTION_RATE") / cards.Factor(card, "MAX_STAMINA")), now);

    public bool IsTired(OwnedCard card, DateTimeOffset now) => Of(card, now) < Full;

    public void Heal(OwnedCard card, DateTimeOffset now)
    {
        card.Injury = null;
        Refill(card, now);
    }

    /// <summary>The time of a card never goes back, so that no hour rests it twice.</summary>
    static void Set(OwnedCard card, double stamina, DateTimeOffset now) => (card.Stamina, card.StaminaAt) = (stamina, now > card.StaminaAt ? now : card.StaminaAt);

    static Cost[] Prices(CarePrice price, string booster) => [new(price.Boosters, booster), new(price.Gems, Currency.Gems)];
}

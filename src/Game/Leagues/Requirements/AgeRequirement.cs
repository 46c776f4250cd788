/*
 * Works out a player's age from the birth date and the server's time, not the device's clock, and
 * leaves the limit to the derived class.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>A footballer whose birthday isn't known never counts.</summary>
public abstract class AgeRequirement : CardCountRequirement
{
    [Inject] readonly DateTimeUtil _time = null!;

    protected override bool Fits(CardData card) =>
        card.Player.BirthDate is { } birth && birth != DateTime.MinValue && Fits(DataUtil.GetAgeFromBirthTime(birth, _time.GetServerTime()));

    protected abstract bool Fits(int age);
}

/*
 * Checks how Haste decides whether a press was meant, from where the last press fell and how long
 * the button has been in that place. Takes both asks and records: a press through it marks the
 * place for the next one, so the order of calls matters. Watch gets a function that tells which
 * button lies at a place, and the tests call it whenever the scene changes. Time moves only
 * through Pass, and the button's style classes decide how long it must have been seen.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class HasteTests
{
    static readonly Point Here = new(700, 900), Elsewhere = new(700, 1200);

    readonly HandClock _clock = new();
    readonly Haste _haste;

    public HasteTests() => _haste = new() { Clock = _clock };

    /// <summary>
    /// The needed time lies between the cases: for primary over 0.3 s and at most 0.6 s, for price
    /// calm over 0.6 s and at most 1.1 s. An icon back button is taken after 0.2 s, but back
    /// without icon is still refused after 0.3 s.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("primary", 0.3, false)]
    [InlineData("primary", 0.6, true)]
    [InlineData("icon back", 0, false)]
    [InlineData("icon back", 0.2, true)]
    [InlineData("primary back", 0.3, false)]
    [InlineData("price calm", 0.6, false)]
    [InlineData("price calm", 1.1, true)]
    public void What_has_come_where_the_player_pressed_must_be_seen_first(string classes, double seconds, bool counts)
    {
        var button = ButtonOf(classes);
        _haste.Takes(new Button(), Here);
        Pass(0.1);
        // The seconds of the case count from here, where the button first shows up, not from the
        // press 0.1 s before.
        _haste.Watch(_ => button);
        Pass(seconds);

        Assert.Equal(counts, _haste.Takes(button, Here));
    }

    [AvaloniaFact]
    public void A_price_that_has_come_late_is_not_paid_by_who_sees_it_for_a_moment()
    {
        var price = ButtonOf("price calm");
        _haste.Takes(new Button(), Here);
        Pass(0.7);
        _haste.Watch(_ => price);
        Pass(0.6);

        // The price has been seen for 0.6 s. It is refused at the old place and also when no place
        // is given, while a press 300 units away counts at once.
        Assert.False(_haste.Takes(price, Here));
        Assert.False(_haste.Takes(price));
        Assert.True(_haste.Takes(price, Elsewhere));
    }

    [AvaloniaFact]
    public void A_price_that_has_come_beside_the_last_press_can_be_read_too()
    {
        var price = ButtonOf("price calm");
        _haste.Takes(new Button(), Here);
        Pass(0.1);
        // Finds the price only below y = 915, so not at the last press (y = 900). The later press
        // at y = 945 counts only if the price was noticed beside that place. A null place compares
        // as false and finds nothing.
        _haste.Watch(place => place?.Y > Here.Y + 15 ? price : null);
        Pass(1.1);

        Assert.True(_haste.Takes(price, Here + new Vector(0, 45)));
    }

    [AvaloniaFact]
    public void A_price_that_was_gone_for_a_moment_belongs_to_something_else()
    {
        var price = ButtonOf("price calm");
        Assert.True(_haste.Takes(price, Here));
        _haste.Watch(_ => price);
        Pass(1);
        // One look that finds nothing ends the first second of being seen; the next Watch starts
        // the time again from zero.
        _haste.Watch(_ => null);
        Pass(0.2);
        _haste.Watch(_ => price);

        Assert.False(_haste.Takes(price, Here));
    }

    [AvaloniaTheory]
    [InlineData("primary", true)]
    [InlineData("price calm", false)]
    public void The_same_button_takes_quick_presses_unless_it_costs_something_and_another_place_always_does(string classes, bool counts)
    {
        var button = ButtonOf(classes);
        Assert.True(_haste.Takes(button, Here));
        Pass(0.2);
        Assert.Equal(counts, _haste.Takes(button, Here));
        // A new button at another place counts at once, price or not.
        Assert.True(_haste.Takes(ButtonOf(classes), Elsewhere));
    }

    /// <summary>
    /// `first` is the number of the first press that counts, or null if none of the twelve does.
    /// Primary at 0.25 s gets through on the fourth press, after 1 s. Price calm at 0.8 s never
    /// does, although 9.6 s pass in all, so there the pause between presses matters and not their
    /// sum.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("primary", 0.25, 4)]
    [InlineData("price calm", 0.25, null)]
    [InlineData("price calm", 0.8, null)]
    [InlineData("price calm", 1.1, 2)]
    [InlineData("price calm patient", 2.1, null)]
    [InlineData("price calm patient", 2.6, 2)]
    public void Who_presses_on_gets_through_but_never_by_quick_presses_to_a_price(string classes, double pause, int? first)
    {
        // A press that hits no button still marks the place.
        _haste.Takes(null, Here);
        var button = ButtonOf(classes);

        // ToList makes the twelve presses happen here, in order. Number is nullable so that Find's
        // default, when no press counts, gives null and not 0.
        var presses = Enumerable.Range(1, 12).Select(press => (Number: (int?)press, IsMeant: Press())).ToList();

        Assert.Equal(first, presses.Find(press => press.IsMeant).Number);

        bool Press()
        {
            Pass(pause);
            return _haste.Takes(button, Here);
        }
    }

    void Pass(double seconds) => _clock.Turn(TimeSpan.FromSeconds(seconds));

    static Button ButtonOf(string classes)
    {
        var button = new Button();
        button.Classes.AddRange(classes.Split(' '));
        return button;
    }
}

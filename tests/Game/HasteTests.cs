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

    [AvaloniaTheory]
    [InlineData("primary", 0.3, false)]
    [InlineData("primary", 0.6, true)]
    [InlineData("icon back", 0.3, true)]
    [InlineData("primary back", 0.3, false)]
    [InlineData("price", 0.3, false)]
    [InlineData("price", 0.6, true)]
    public void What_has_come_under_a_hasty_press_is_not_pressed(string classes, double seconds, bool counts)
    {
        _haste.Takes(new Button(), Here);
        _clock.Turn(TimeSpan.FromSeconds(seconds));

        Assert.Equal(counts, _haste.Takes(ButtonOf(classes), Here));
    }

    [AvaloniaTheory]
    [InlineData("primary", true)]
    [InlineData("price", false)]
    [InlineData("primary calm", false)]
    public void The_same_button_or_another_place_takes_quick_presses_unless_it_costs_something(string classes, bool counts)
    {
        var button = ButtonOf(classes);
        Assert.True(_haste.Takes(button, Here));
        Assert.Equal(counts, _haste.Takes(button, Here));
        Assert.Equal(counts, _haste.Takes(ButtonOf(classes), Elsewhere));
    }

    [AvaloniaTheory]
    [InlineData("primary", 4)]
    [InlineData("price", null)]
    public void Who_presses_on_gets_through_after_a_second_but_never_to_a_price(string classes, int? first)
    {
        _haste.Takes(null, Here);
        var button = ButtonOf(classes);

        var taken = Enumerable.Range(0, 8).Where(_ =>
        {
            _clock.Turn(TimeSpan.FromSeconds(0.25));
            return _haste.Takes(button, Here);
        }).Cast<int?>().FirstOrDefault();

        Assert.Equal(first - 1, taken);
    }

    static Button ButtonOf(string classes)
    {
        var button = new Button();
        button.Classes.AddRange(classes.Split(' '));
        return button;
    }
}

using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>An upgrade from the press of a screen's button to the moment when that screen is back.</summary>
public sealed class UpgradeFlow(CardUpgradeService upgrades, BarsService bars, ISceneObjectInstantiator instantiator, Frames frames, Bus bus)
{
    bool _isRunning;

    /// <summary>A card is rising, and has the stage for itself.</summary>
    public bool IsShowing { get; private set; }

    /// <summary>Ends at once when another upgrade runs, or when the player lacks something; bought experience begins it anew.</summary>
    /// <param name="screen">Steps aside while the card rises in its place.</param>
    /// <param name="comeBack">Called when the screen is back, and everything is paid, or the player has turned back.</param>
    /// <param name="turnedAway">The player no longer looks at the card.</param>
    public Task Run(UserFootballer footballer, Control screen, Action comeBack, CancellationToken turnedAway = default)
    {
        return OneAtATime(async () =>
        {
            if (await upgrades.CanCardBeUpgraded(footballer.CardData, BuyExperience, turnedAway)) await Upgrade(EUpgradePayment.Coins);
        });

        void BuyExperience() => Detached.Run(() => OneAtATime(() => Upgrade(EUpgradePayment.CoinsAndGems)));

        async Task Upgrade(EUpgradePayment payment)
        {
            try
            {
                await Show(footballer, payment, screen);
            }
            finally
            {
                comeBack();
            }
        }
    }

    async Task OneAtATime(Func<Task> upgrade)
    {
        if (_isRunning) return;
        _isRunning = true;
        try
        {
            await upgrade();
        }
        finally
        {
            _isRunning = false;
        }
    }

    async Task Show(UserFootballer footballer, EUpgradePayment payment, Control screen)
    {
        if (!screen.IsActiveInScene()) return;
        var place = (Panel)screen.Parent!;
        var hasRisen = false;
        using var withoutTopBar = bars.TopBarVisibility.Borrow(false);
        (IsShowing, screen.Opacity) = (true, 0);
        try
        {
            hasRisen = await upgrades.StartUpgrade(footballer, payment, place, (left, right) => PickSkill(footballer, left, right, place));
        }
        finally
        {
            (IsShowing, screen.Opacity) = (false, 1);
            Detached.Run(() => new Animator(screen, frames).PlayAsync("back", Durations.Reveal));
            bus.Publish(new CardUpgradedEvent(hasRisen));
        }
    }

    async Task<Skill> PickSkill(UserFootballer footballer, Skill left, Skill right, Panel place)
    {
        var selection = instantiator.Instantiate<SkillSelectionHandler>();
        place.Children.Add(selection);
        try
        {
            return await selection.OpenSelection(footballer, left, right);
        }
        finally
        {
            selection.Destroy();
        }
    }
}

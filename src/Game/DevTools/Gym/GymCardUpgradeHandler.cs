/*
 * Plays a card upgrade locally. UpgradeGymCard changes the given card at once, but animates a
 * second copy that still has the old level and swaps the new card in when the delay ends. On
 * reaching the last level, the skill choice comes before that animation. The panel is visible for
 * the whole show while GymCardsContent is hidden, and its stage parts are destroyed between steps
 * and at the end.
 */
using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using static Velmora.Game.App.GameConstants.Skills;

namespace Velmora.Game.DevTools;

/// <summary>Upgrades a copy of a card without the server, and shows that as the player would see it.</summary>
public sealed class GymCardUpgradeHandler : Panel
{
    const double DelayBeforeSkillSelection = 1, DelayBeforeAnimStart = 2;

    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly Frames _frames = null!;

    public GymCardUpgradeHandler() => IsVisible = false;

    /// <summary>Steps aside while a card rises.</summary>
    public Control? GymCardsContent { get; set; }

    /// <summary>The skill of the last level is left to <see cref="SetSkillSelected"/>.</summary>
    public static CardData UpgradeCard(CardData card, bool toLastLevel)
    {
        // This is not capped, so a single step expects a card below MAX_LEVEL.
        var next = Math.Max(card.Level, FIRST_LEVEL) + 1;
        card.Level = toLastLevel ? MAX_LEVEL : next;
        // A single step from level 2 activates only the option of level 3. Going to the last level
        // starts again at FIRST_LEVEL + 1, so skills chosen earlier are reset to the first one
        // offered. MAX_LEVEL itself is left out in both cases.
        for (var level = toLastLevel ? FIRST_LEVEL + 1 : next; level <= card.Level && level < MAX_LEVEL; level++) OptionOf(card, level)?.Activate();
        return card;
    }

    /// <summary>
    /// Either side is null when the last level offers fewer than two skills, and both are when it
    /// has no option.
    /// </summary>
    public static (Skill? Left, Skill? Right) FetchSkillsAvailable(CardData card) =>
        OptionOf(card, MAX_LEVEL)?.SkillAvailables is { } skills ? (skills.ElementAtOrDefault(0), skills.ElementAtOrDefault(1)) : default;

    public static void SetSkillSelected(CardData card, Skill skill)
    {
        if (OptionOf(card, MAX_LEVEL) is { } option) (option.ChosenSkill, option.Active) = (skill, true);
    }

    /// <summary>Changes the card in place, and ends when it begins to turn over; the show goes on by itself.</summary>
    public async Task<CardData> UpgradeGymCard(CardData card, bool toLastLevel)
    {
        ResetGymCards();
        (GymCardsContent!.IsVisible, IsVisible) = (false, true);
        card.Level = Math.Max(card.Level, FIRST_LEVEL);
        // Copied before UpgradeCard runs, so the animation can start from the old level.
        var staged = new UserFootballer { CardData = card.Copy(), Stamina = 100 };
        if (UpgradeCard(card, toLastLevel).Level == MAX_LEVEL) await PickSkill(card, staged);
        // The delay starts only after the skill choice, so time spent choosing does not shorten
        // it.
        var start = _frames.Delay(DelayBeforeAnimStart, this.LifetimeToken());
        Detached.Run(async () =>
        {
            // The callback holds the animation until the delay is over, then gives it the upgraded
            // card to show.
            await Stage<CardUpgradeHandler>().PlayUpgrade(staged, async () =>
            {
                await start;
                staged.CardData = card;
                return true;
            });
            OnAnimationFinished();
        });
        // The caller gets the card back here and can redraw its place while the grid is still
        // hidden.
        await start;
        return card;
    }

    /// <summary>
    /// Options are found by position: level 1 is index 0. A missing list or a level outside it
    /// gives null.
    /// </summary>
    static SkillOption? OptionOf(CardData card, int level) => card.SkillStats.Skills?.ElementAtOrDefault(level - 1);

    async Task PickSkill(CardData card, UserFootballer shown)
    {
        await _frames.Delay(DelayBeforeSkillSelection, this.LifetimeToken());
        // With no skill to offer, the choice is skipped and the last level's option stays as it
        // was. With just one, it is offered on both sides.
        if (FetchSkillsAvailable(card) is not ({ } left, var right)) return;
        SetSkillSelected(card, await Stage<SkillSelectionHandler>().OpenSelection(shown, left, right ?? left));
        ResetGymCards();
    }

    T Stage<T>() where T : Control, new()
    {
        var part = _instantiator.Instantiate<T>();
        Children.Add(part);
        return part;
    }

    void ResetGymCards()
    {
        // ToList takes a snapshot, since destroying a part may change Children during the loop.
        foreach (var part in Children.ToList()) part.Destroy();
    }

    void OnAnimationFinished()
    {
        ResetGymCards();
        (GymCardsContent!.IsVisible, IsVisible) = (true, false);
    }
}

using Avalonia.Media;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>
/// A footballer's card on the screen. <see cref="CardPools.GetCardInstance"/> gives one, <see cref="SetData(UserFootballer, bool, bool, bool)"/>
/// fills it, <see cref="ReleaseToPool"/> gives it back. It takes its size from its place: 480 x 680 shows everything, narrower than 470 only what can still be read.
/// </summary>
public interface ICardComponent : IPoolable
{
    /// <summary>None for a card that nobody owns.</summary>
    UserFootballer? FootballerData { get; }

    CardData? CardData { get; }

    /// <summary>Where the card stands on the pitch.</summary>
    EPitchAreaType PitchArea { get; set; }

    /// <summary>Whether the card is being exchanged; shown across it until the next <c>SetData</c>.</summary>
    ECardActionState ActionState { get; set; }

    /// <summary>Shows an owned card with its condition: stamina, or the injury if there is one.</summary>
    void SetData(UserFootballer footballerData, bool showCollectionIcon = false, bool showXpIcon = true, bool showBoostedStat = true);

    /// <summary>Shows a card without an owner.</summary>
    /// <param name="usePlayerRealPosition">The footballer's lane instead of the card's place on the pitch.</param>
    void SetData(CardData cardData, bool usePlayerRealPosition = false, bool showCollectionIcon = false, bool showXpIcon = true, bool showBoostedStat = true);

    void ReleaseToPool();

    /// <summary>Stamina of a footballer who is not injured.</summary>
    void ShowOrHideStaminaGauge();

    /// <summary>A mark only when the footballer is tired, instead of the gauge.</summary>
    void ShowOrHideLowStaminaIcon();

    void ShowOrHideInjuryIcon();

    /// <summary>An injured card has a red edge and tells how long the injury lasts.</summary>
    void ShowOrHideInjuryOutline();

    /// <summary>The injury's mark shows how much of it is left.</summary>
    void ShowOrHideInjuryGauge();

    void HideStaminaInjuryGauges();

    /// <summary>The mark of a card that can get better now.</summary>
    void ShowOrHideReadyForUpgradeIcon();

    /// <summary>Marks the card with the league that it fits, or with several.</summary>
    void ShowLeagueTierIcon(string countryCode, IReadOnlyList<string>? allLeagueIcons = null);

    void HideLeagueTierIcon();

    /// <summary>The mark of a card that a set wants and that is in none.</summary>
    void ShowCollectionIcon();

    void HideCollectionIcon();

    void ActivatePlayerOfTheMatch();

    /// <summary>Whether a small card under the pointer shows its stats in turns with its name. It does, until it is told otherwise.</summary>
    void EnableCardBehaviors(bool isEnabled);

    /// <summary>The mark of a card that has come in for another.</summary>
    void OnSwapReady();

    void OnRemoveSwap();

    /// <summary>The shadow of a card that lies on something; a lifted one has none.</summary>
    void SetDropShadow(bool enable);

    /// <summary>A frame around a chosen card.</summary>
    void SetHighlight(bool enable);

    /// <summary>Light around a card that matters now: touched, dragged, or part of a trait.</summary>
    void SetReveal(bool enable);

    /// <summary>Draws the card before or behind its neighbours.</summary>
    void SetLayering(ELayeringOrder order);

    /// <summary>Takes the colours out of a card that can't be used here.</summary>
    void GreyCard();

    /// <summary>A red mark on a grey card, until it goes back to its pool.</summary>
    void MarkSentOff();

    /// <summary>Another text in the place of the position, until the next <c>SetData</c>.</summary>
    void SetFieldPositionText(string text);

    /// <summary>Another number in the place of the overall rating, until the next <c>SetData</c>.</summary>
    void SetRatingOvrText(string text, IBrush? color = null);

    /// <summary>Light runs over the card once. The flat card stays as it is.</summary>
    void StartCardShineAnim()
    {
    }

    /// <summary>The card sways for a while.</summary>
    void SetIdleMovement(bool isIdle)
    {
    }

    /// <summary>Off, the card neither sways nor shines.</summary>
    void SetAnimatorEnabled(bool isEnabled)
    {
    }
}

/// <summary>Whether a card on the pitch is being exchanged.</summary>
public enum ECardActionState
{
    Idle = 0,
    Subbing = 1,
    Subbed = 2,
}

/// <summary>How near a card is to the player. A higher place lies further back; only a dragged card comes to the front.</summary>
public enum ELayeringOrder
{
    Default = 0,
    Bottom = 1,
    Bottom_Mid = 2,
    Top_Mid = 3,
    Top = 4,
    Drag = 5,
}

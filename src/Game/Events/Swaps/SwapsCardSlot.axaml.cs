/*
 * Shows one card of a swap, with a badge for each requirement that this card meets by itself.
 * AddCard fills the slot and RemoveCard empties it, while PlayAdded brings only the animation and
 * the sounds, so cards that were placed earlier can appear quietly. Whether the slot is filled is
 * read from the holder and not stored here.
 */
using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>The place of one card in a swap, with a badge for each requirement that the card meets.</summary>
public partial class SwapsCardSlot : UserControl, IInjected
{
    [Inject] readonly SwapsService _swaps = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    Animator _animator = null!;

    public SwapsCardSlot() => InitializeComponent();

    public ICardComponent? CurrentCard => Holder.Card;

    public bool SlotIsFilled => CurrentCard != null;

    public string? UserCardId => CurrentCard?.CardData?.UserCardId;

    public void OnInjected() => _animator = new(this, _frames);

    public void AddCard(CardData card, SwapDataConfig swap)
    {
        Holder.CreateCard(card).HideCollectionIcon();
        CardButton.IsVisible = true;
        // A card for which the service knows no footballer is still shown, only without badges.
        if (_swaps.GetUserFootballerFromPlacedCards(card) is not { } footballer) return;
        foreach (var met in swap.SwapBaseRequirements.Where(wanted => wanted.Requirement.MeetRequirement(footballer)))
        {
            var icon = _instantiator.Instantiate<SwapsRequirementIcon>();
            icon.Init(met.Requirement);
            Badges.Children.Add(new Border { Classes = { "chip" }, Child = icon });
        }
    }

    /// <summary>The card that the player has just chosen comes down.</summary>
    public void PlayAdded()
    {
        Detached.Run(() => _animator.PlayAsync("AddCard", Durations.Move));
        _sounds.Post("AUE_UI_BUTTON_GENERICCLICK_SCROLLABLEVIEW_ONVALIDATE");
        _sounds.Post("AUE_UI_CARD_SELECTSUBPLAYER");
    }

    public void RemoveCard()
    {
        Detached.Run(() => _animator.PlayAsync("RemoveCard", Durations.Reveal));
        Holder.ReleaseCard();
        CardButton.IsVisible = false;
        // ToList makes a copy to walk, so that badges can leave Children during the loop.
        foreach (var badge in Badges.Children.ToList()) badge.Destroy();
    }
}

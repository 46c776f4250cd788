using Avalonia.Media;
using Velmora.Game.Backend;

namespace Velmora.Game.TalentScout;

/// <summary>A gift as the list shows it.</summary>
/// <param name="Texture">The picture of the one who took it.</param>
public sealed record SentGift(Gift Data, IImage? Texture)
{
    /// <summary>Not for a while after its link was taken.</summary>
    public bool CanShareAgain { get; set; } = !Data.Claimed;
}

/// <summary>What the player does in the list of gifts.</summary>
public readonly record struct GiftListEvent(GiftListEventKind Kind, SentGift? Gift = null);

public enum GiftListEventKind
{
    None = 0,
    Close = 1,
    ShareAgain = 2,
    Reset = 3,
}

/// <summary>What has come of a gift's link: the card with its sender, or one of the two reasons why not.</summary>
public sealed record OpenedGift(CardData? FootballersReceivedAsGift = null, SenderData? SenderData = null, bool ShowAlreadyClaimedError = false, bool ShowReceiverIsSenderError = false);

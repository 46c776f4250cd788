using Avalonia;

namespace Velmora.Game.Rewards;

/// <summary>How the player gets to see what he claims.</summary>
public abstract record Showing
{
    public static readonly InPopup Popup = new InPopup();

    /// <summary>He knows what he has bought: only a pack is shown, and it opens at once.</summary>
    public static readonly InPopup Bought = new InPopup(IsBought: true);

    /// <summary>The caller shows it, or nobody.</summary>
    public static readonly Showing Nothing = new Silence();

    /// <summary>Within a series of claims: the popup stays for the next one.</summary>
    public static readonly InPopup InSeries = new InPopup(IsInSeries: true);

    /// <summary>No popup: each currency flies into the top bar. Without a place to start from, the popup comes.</summary>
    /// <param name="place">On the stage.</param>
    /// <param name="landed">Called at the end of each flight.</param>
    public static Showing FlyFrom(Point? place, Action? landed = null) => place is { } start ? new Flight(start, landed) : Popup;

    /// <param name="PackKey">The pack looks like this one.</param>
    public sealed record InPopup(bool IsBought = false, string? PackKey = null, bool IsInSeries = false) : Showing;

    public sealed record Flight(Point Start, Action? Landed) : Showing;

    public sealed record Silence : Showing;
}

using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

/// <param name="OnConfirmAction">Called when the player has bought what was missing.</param>
public sealed record GetMoreResourcePopupInfo(CurrencyType CurrencyType, int MissingAmount, Action? OnConfirmAction, string AnalyticsPurpose);

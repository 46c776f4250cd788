using Avalonia;
using Velmora.Game.Backend;

namespace Velmora.Game.PlayerStore;

/// <summary>The player's details have come.</summary>
public readonly record struct UserDetailsReceivedEvent(UserDetails UserDetails);

/// <summary>The player's data is there: the moment to see whether he came back after a day.</summary>
public readonly record struct CheckRetentionEvent;

/// <summary>The player's club has reached the level that opens the talent scout.</summary>
public readonly record struct TalentScoutUnlocked;

/// <summary>The stored balances have changed. With a position, whoever shows the currency flying from there calls back when it has landed.</summary>
/// <param name="Gain">How much flies. None is all that is new.</param>
public readonly record struct PlayerWalletUpdatedEvent(CurrencyType CurrencyType, Point? CoinsGainedStartPos = null, Action? AnimCompletedCallback = null, int? Gain = null);

/// <summary>A gain to show before the server has told the new balance. Whoever shows it calls back at its end.</summary>
public readonly record struct UpdateCurrencyLocally(CurrencyType CurrencyType, int Amount, Point? CoinGainedWorldPos = null, Action? AnimCompletedCallback = null);

/// <summary>A squad has come anew from the server.</summary>
public readonly record struct PlayerSquadUpdatedEvent;

/// <summary>Stamina was refilled, and the squad has come anew.</summary>
public readonly record struct RefillStaminaEvent;

/// <summary>The server has given the player cards that aren't among the known ones yet.</summary>
public readonly record struct FootballersReceivedEvent;

/// <summary>The refresh of the owned cards has ended, whether new ones came or not.</summary>
public readonly record struct PlayerReserveUpdatedEvent;

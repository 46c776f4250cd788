using Velmora.Game.Framework;

namespace Velmora.Game.GameStates;

/// <summary>Holds the screens where cards come and go.</summary>
public sealed class MarketSectionGameState : VelmoraGameState;

/// <summary>Has its place in the tree, but no screen.</summary>
public sealed class TransferMarketGameState : VelmoraGameState;

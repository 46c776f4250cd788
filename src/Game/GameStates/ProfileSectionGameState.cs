using Velmora.Game.Framework;

namespace Velmora.Game.GameStates;

/// <summary>Groups the player's own screens.</summary>
public sealed class ProfileSectionGameState : VelmoraGameState;

/// <summary>Shows nothing: a profile lies over the screen from which it was opened.</summary>
public sealed class PlayerProfileGameState : VelmoraGameState;

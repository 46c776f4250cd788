using Velmora.Game.Framework;

namespace Velmora.Game.GameStates;

/// <summary>Shows nothing of its own: only a link or a tutorial step can name it.</summary>
public sealed class SignUpGameState : VelmoraGameState;

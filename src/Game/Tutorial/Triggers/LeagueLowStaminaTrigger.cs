/*
 * A prompt that can't start the step leaves it listening.
 */
using Velmora.Game.UI;

namespace Velmora.Game.Tutorial;

public sealed class LeagueLowStaminaTrigger : FtuePromptTrigger<MidLowStaminaEvent>;

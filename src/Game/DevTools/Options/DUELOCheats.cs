/*
 * Offers one action, whose task is the event service's own story reset.
 */
using System.ComponentModel;
using Velmora.Game.Events;

namespace Velmora.Game.DevTools;

public sealed class DUELOCheats(VersusEventService versus)
{
    [Category("DUELO")]
    public Task ResetStory() => versus.ResetStoryCheat();
}

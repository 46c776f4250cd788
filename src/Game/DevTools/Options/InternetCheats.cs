/*
 * Offers one action, which has the internet watcher toggle its fake disconnection.
 */
using System.ComponentModel;
using Velmora.Game.App;

namespace Velmora.Game.DevTools;

public sealed class InternetCheats(InternetWatcherService internet)
{
    [Category("Internet")]
    public void FakeDisconnection() => internet.ToggleFakeDisconnection();
}

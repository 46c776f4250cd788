/*
 * Sends the game to the talent scout, then waits two seconds for the arrival before it sets up a
 * mock gift as received.
 */
using System.ComponentModel;
using Velmora.Game.Framework;
using Velmora.Game.TalentScout;

namespace Velmora.Game.DevTools;

public sealed class TalentScoutCheats(TalentScoutService scout, Bus bus, Frames frames)
{
    const double SecondsToArrive = 2;

    [Category("Talent Scout")]
    public async Task ReceiveGiftCard()
    {
        bus.Publish(new GameStateChangeEvent(EGameState.TalentScout));
        AdminPanel.ClosePanel();
        await frames.Delay(SecondsToArrive);
        scout.SetUpMockGiftReceived();
    }
}

using System.ComponentModel;
using Velmora.Game.Framework;

namespace Velmora.Game.DevTools;

public sealed class CardGenerationCheat(IViewService views)
{
    /// <summary>Only from home, to which the screen leads back.</summary>
    [Category("Card Generation")]
    public async Task Show()
    {
        if (!views.IsOpen(EViewKey.MainMenu)) return;
        AdminPanel.ClosePanel();
        await views.ShowViewAsync(EViewKey.CardGeneration);
    }
}

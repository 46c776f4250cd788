using Velmora.Game.Framework;

namespace Velmora.Game.UI;

public static class LoadingCover
{
    /// <summary>The loading view lies over everything while the wait lasts, however that ends.</summary>
    public static async Task BehindCover(this IViewService views, Func<Task> wait, CancellationToken token)
    {
        await views.ShowViewAsync(EViewKey.InGameLoading, token);
        try
        {
            await wait();
        }
        finally
        {
            await views.HideViewAsync(EViewKey.InGameLoading);
        }
    }
}

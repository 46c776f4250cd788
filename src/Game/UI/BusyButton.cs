using Avalonia.Controls;

namespace Velmora.Game.UI;

public static class BusyButton
{
    /// <summary>Shows on the button that its press is being carried out.</summary>
    public static async Task<T> WhileBusy<T>(this Button button, Func<Task<T>> work)
    {
        button.Classes.Add("busy");
        try
        {
            return await work();
        }
        finally
        {
            button.Classes.Remove("busy");
        }
    }

    public static Task WhileBusy(this Button button, Func<Task> work) => button.WhileBusy(async () =>
    {
        await work();
        return true;
    });
}

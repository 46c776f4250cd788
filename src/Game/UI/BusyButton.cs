using Avalonia.Controls;

namespace Velmora.Game.UI;

public static class BusyButton
{
    const string Busy = "busy";

    public static bool IsBusy(this Button button) => button.Classes.Contains(Busy);

    /// <summary>Shows on the button that its press is being carried out. Another press meanwhile goes no further than here.</summary>
    /// <exception cref="OperationCanceledException">The button is busy already.</exception>
    public static async Task<T> WhileBusy<T>(this Button button, Func<Task<T>> work)
    {
        if (button.IsBusy()) throw new OperationCanceledException("The last press is still being carried out.");
        button.Classes.Add(Busy);
        try
        {
            return await work();
        }
        finally
        {
            button.Classes.Remove(Busy);
        }
    }

    public static Task WhileBusy(this Button button, Func<Task> work) => button.WhileBusy(async () =>
    {
        await work();
        return true;
    });
}

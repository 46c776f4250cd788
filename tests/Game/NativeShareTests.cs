/*
 * Starts two shares at once over one dialog and checks that each press answers the share whose
 * turn it is.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input.Platform;

namespace Velmora.Tests;

public class NativeShareTests
{
    [AvaloniaFact]
    public async Task Each_of_two_shares_gets_its_own_answer()
    {
        var stage = new GameStage();
        var window = new Window { Content = stage };
        window.Show();
        var dialog = new NativeDialog();
        var sharing = new NativeShareService(dialog, new(stage, dialog, null!, null!));

        var first = sharing.ShareTextAsync("tessaroll://first", "Invite");
        var second = sharing.ShareTextAsync("tessaroll://second", "Invite");
        // Neither share can be awaited earlier, since both wait for a press. Button 1 declines the
        // first, button 0 accepts the second, whose text must reach the clipboard.
        dialog.Press(1);
        dialog.Press(0);

        Assert.False(await first);
        Assert.True(await second);
        Assert.Equal("tessaroll://second", await window.Clipboard!.TryGetTextAsync());
    }
}

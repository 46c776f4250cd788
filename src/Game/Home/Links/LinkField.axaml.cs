using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Input.Platform;

namespace Velmora.Game.Home;

/// <summary>Takes a pasted link, on a desktop that doesn't hand them to the game.</summary>
public partial class LinkField : UserControl
{
    [Inject] readonly DeepLinkService _links = null!;

    public LinkField()
    {
        InitializeComponent();
        Link.PastingFromClipboard += (_, pasting) =>
        {
            pasting.Handled = true;
            Detached.Run(Paste);
        };
        OpenLink.Click += (_, _) => Open();
        Link.KeyDown += (_, pressed) =>
        {
            if (pressed.Key != Key.Enter) return;
            pressed.Handled = true;
            Open();
        };
    }

    /// <summary>A friend's link stands on the second line of his message, and the field by itself would take only the first.</summary>
    async Task Paste()
    {
        if (await TopLevel.GetTopLevel(this)!.Clipboard!.TryGetTextAsync() is { Length: > 0 } text) Link.SelectedText = text.ReplaceLineEndings(" ");
    }

    void Open()
    {
        Refused.Clear();
        if (LinkPage.FindLink(Link.Text ?? "") is { } link) _links.ProcessDeepLink(link, forceProcess: true);
        else Refused.Show("SettingsMenu/Link_Invalid", Link);
    }
}

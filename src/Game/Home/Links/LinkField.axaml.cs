using Avalonia.Controls;
using Avalonia.Input;

namespace Velmora.Game.Home;

/// <summary>Takes a pasted link, on a desktop that doesn't hand them to the game.</summary>
public partial class LinkField : UserControl
{
    [Inject] readonly DeepLinkService _links = null!;

    public LinkField()
    {
        InitializeComponent();
        OpenLink.Click += (_, _) => Open();
        Link.KeyDown += (_, pressed) =>
        {
            if (pressed.Key != Key.Enter) return;
            pressed.Handled = true;
            Open();
        };
    }

    void Open()
    {
        Refused.Clear();
        if (LinkPage.FindLink(Link.Text ?? "") is { } link) _links.ProcessDeepLink(link, forceProcess: true);
        else Refused.Show("SettingsMenu/Link_Invalid", Link);
    }
}

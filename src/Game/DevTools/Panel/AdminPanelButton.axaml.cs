using Avalonia.Controls;

namespace Velmora.Game.DevTools;

/// <summary>Opens the panel, and warns when an exception has been logged since.</summary>
public partial class AdminPanelButton : UserControl
{
    public AdminPanelButton()
    {
        InitializeComponent();
        OpenTools.Click += (_, _) =>
        {
            Warning.IsVisible = false;
            AdminPanel.OpenPanel();
        };
    }

    public bool IsWarning => Warning.IsVisible;

    public void OnLogMessage(DebugEntry entry) => Warning.IsVisible |= entry.Level == LogLevel.Exception;
}

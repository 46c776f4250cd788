/*
 * Shows the log and the options as pages behind a row of chips. Open builds the chips from
 * Options, which must be filled by then, and returns to the page shown last. Turn makes the rows
 * anew, so that they show the present values. Each line the console reports goes to the admin
 * button and refreshes the log page if it is in view.
 */
using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Velmora.Game.App;

namespace Velmora.Game.DevTools;

/// <summary>The developers' options, one category at a time, and the log. It needs no game time, which one of the options can stop.</summary>
public partial class DebugPanel : UserControl
{
    const string Log = "Log";

    /// <summary>
    /// Set only by the constructor that takes a console; ShowLog relies on it once the sheet is
    /// visible.
    /// </summary>
    readonly DebugConsole? _console;

    string _page = Log;

    public DebugPanel() => InitializeComponent();

    public DebugPanel(DebugConsole console, VersionInfo version) : this()
    {
        _console = console;
        console.Written += Admin.OnLogMessage;
        console.Written += _ => ShowLog();
        Watermark.Inject(version);
        CloseTools.Click += (_, _) => AdminPanel.ClosePanel();
    }

    public List<DebugOption> Options { get; } = [];

    public void Open()
    {
        Categories.Children.Clear();
        // The log comes first, then the categories without regard to case.
        Categories.Children.AddRange(Options.Select(option => option.Category).Distinct().Order(StringComparer.OrdinalIgnoreCase).Prepend(Log).Select(CreateChip));
        (Sheet.IsVisible, Admin.IsVisible) = (true, false);
        // Must follow the line that shows the sheet, since ShowLog does nothing while it is
        // hidden.
        Turn(_page);
    }

    public void Close() => (Sheet.IsVisible, Admin.IsVisible) = (false, true);

    ToggleButton CreateChip(string page)
    {
        var chip = new ToggleButton { Classes = { "chip" }, Content = page };
        chip.Click += (_, _) => Turn(page);
        return chip;
    }

    void Turn(string page)
    {
        _page = page;
        // A toggle button flips itself when clicked. Setting them all leaves one pressed, even
        // when the chip of the present page is clicked again.
        foreach (var chip in Categories.Children.Cast<ToggleButton>()) chip.IsChecked = page.Equals(chip.Content);
        (LogPage.IsVisible, OptionsPage.IsVisible) = (page == Log, page != Log);
        Rows.Children.Clear();
        Rows.Children.AddRange(Options.Where(option => option.Category == page).Select(option => new DebugOptionRow(option)));
        ShowLog();
    }

    void ShowLog()
    {
        // Takes a copy with the newest line on top. The check spares that copying for each logged
        // line while nobody sees the page.
        if (Sheet.IsVisible && _page == Log) Lines.ItemsSource = _console!.Entries.Reverse().ToList();
    }
}

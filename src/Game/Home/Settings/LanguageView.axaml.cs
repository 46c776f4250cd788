/*
 * Lists the enabled languages and passes the chosen one to the Change callback that came with the
 * parameters. ShowLanguages builds the rows, and a click leads through OnChoose to Choose, which
 * checks the font, awaits the callback and closes the view on success. If the language stays as it
 * was, the list is built anew. Loading serves both as the sign of work and as the lock against a
 * second choice.
 */
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <param name="Change">Changes to the language at this place of the list. False when it stays as it was.</param>
public sealed record LanguageViewInitParam(Func<int, Task<bool>> Change);

/// <summary>
/// Index is the place in Language.Enabled, and it is the number that Change receives.
/// </summary>
public sealed record LanguageItem(int Index, string Name, FontFamily Font, IImage Flag, bool IsActive);

/// <summary>All languages of the game, the present one marked.</summary>
public partial class LanguageView : VelmoraBaseView<LanguageViewInitParam>
{
    [Inject] readonly LocalizationService _localization = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SettingsLanguagesConfig _languages = null!;

    Func<int, Task<bool>> _change = null!;

    public LanguageView() => InitializeComponent();

    protected override void OnInjected()
    {
        Close.Click += (_, _) => Detached.Run(() => _views.DestroyViewAsync(this));
    }

    protected override Task OnInitializeAsync(LanguageViewInitParam args, CancellationToken token)
    {
        _change = args.Change;
        ShowLanguages();
        return Task.CompletedTask;
    }

    void ShowLanguages()
    {
        var active = _localization.GetActiveLanguageIndex();
        // Names and Language.Enabled are matched by position, so both must have the same order,
        // and there may be no more names than enabled languages.
        Languages.ItemsSource = _localization.GetAllLanguagesNames()
            .Select((name, index) => Describe(Language.Enabled[index], name, index, index == active)).ToList();
    }

    /// <summary>A language whose letters this machine can't show goes by its English name.</summary>
    LanguageItem Describe(Language language, string name, int index, bool isActive) => new(
        index,
        isActive || _localization.NeedsNoDownload(language.Code) ? name : language.Name.Replace('_', ' '),
        isActive ? _localization.Font : GameFonts.ThemeAnd(_localization.MachineFont(language.Code)),
        _languages.GetPicture(language.Code),
        isActive);

    void OnChoose(object? sender, RoutedEventArgs e) => Detached.Run(() => Choose((LanguageItem)((RadioButton)sender!).DataContext!));

    async Task Choose(LanguageItem item)
    {
        // A click during a running change is ignored.
        if (Loading.IsVisible) return;
        var language = Language.Enabled[item.Index];
        (Loading.IsVisible, NoFont.IsVisible) = (true, false);
        var lacksFont = await _localization.LacksFont(language.Code);
        if (lacksFont) NoFont.SetTerm("SettingsMenu/NoFont", ("PARAM_VALUE", language.Script!.Families[0]));
        NoFont.IsVisible = lacksFont;
        // The player may have closed the view during the font check, so IsOpen is read after that
        // await; then nothing is changed.
        var isDone = !lacksFont && IsOpen && await _change(item.Index);
        Loading.IsVisible = false;
        // Building the list again puts the mark back on the active language after a choice that
        // came to nothing.
        if (isDone) await _views.DestroyViewAsync(this);
        else ShowLanguages();
    }
}

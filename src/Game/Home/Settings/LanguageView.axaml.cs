using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <param name="Change">Changes to the language at this place of the list. False when it stays as it was.</param>
public sealed record LanguageViewInitParam(Func<int, Task<bool>> Change);

public sealed record LanguageItem(int Index, string Name, IImage Flag, bool IsActive);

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
        ShowLanguages();
    }

    protected override Task OnInitializeAsync(LanguageViewInitParam args, CancellationToken token)
    {
        _change = args.Change;
        return Task.CompletedTask;
    }

    void ShowLanguages()
    {
        var active = _localization.GetActiveLanguageIndex();
        Languages.ItemsSource = _localization.GetAllLanguagesNames()
            .Select((name, index) => new LanguageItem(index, name, _languages.GetPicture(Language.Enabled[index].Code), index == active)).ToList();
    }

    void OnChoose(object? sender, RoutedEventArgs e) => Detached.Run(() => Choose((LanguageItem)((RadioButton)sender!).DataContext!));

    async Task Choose(LanguageItem item)
    {
        Loading.IsVisible = true;
        var isDone = await _change(item.Index);
        Loading.IsVisible = false;
        if (isDone) await _views.DestroyViewAsync(this);
        else ShowLanguages();
    }
}

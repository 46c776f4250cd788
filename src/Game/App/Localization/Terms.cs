using System.ComponentModel;
using System.Globalization;
using System.Text.RegularExpressions;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Data;
using Avalonia.Data.Converters;

namespace Velmora.Game.App;

/// <summary>
/// The game's words in the present language. What XAML's <c>{game:Term Common/Close}</c>, <see cref="Live"/> and <see cref="SetTerm"/> show
/// changes in place with the language; what <see cref="Get"/> returns does not.
/// </summary>
public static partial class Terms
{
    static readonly LiveTable Present = new();
    static readonly Lazy<TermTable> English = new(() => TermTable.Read(LocalizationUtils.DEFAULT_LANGUAGE_CODE));
    static readonly AttachedProperty<BindingExpressionBase?> ShownTermProperty =
        AvaloniaProperty.RegisterAttached<TextBlock, BindingExpressionBase?>("ShownTerm", typeof(Terms));

    public static string Language => Present.Language;

    public static Language Spoken => App.Language.Find(Language)!;

    /// <summary>For numbers and dates that the player reads, and for sorting words.</summary>
    public static CultureInfo Culture => Spoken.Culture;

    public static bool Has(string term) => Present.Table.Has(term);

    /// <summary>The term's text. Without parameters their places stay in it.</summary>
    public static string Get(string term, params (string Name, object? Value)[] parameters) => Fill(Present.Table[term], parameters);

    /// <summary>The term's text in English, whatever the player reads: for reports.</summary>
    public static string GetEnglish(string term) => (Language == LocalizationUtils.DEFAULT_LANGUAGE_CODE ? Present.Table : English.Value)[term];

    /// <summary>The term's text for any property of a control. A value that is set on the control itself goes before it.</summary>
    public static BindingBase Live(string term, params (string Name, object? Value)[] parameters) => Live(term, parameters, BindingPriority.Style);

    /// <summary>Shows the term until another one or a plain text is set. It goes before XAML's, which may have been changed in place for its script.</summary>
    public static void SetTerm(this TextBlock text, string term, params (string Name, object? Value)[] parameters)
    {
        text.ClearValue(TextBlock.TextProperty);
        text.GetValue(ShownTermProperty)?.Dispose();
        text.SetValue(ShownTermProperty, text.Bind(TextBlock.TextProperty, Live(term, parameters, BindingPriority.StyleTrigger)));
    }

    /// <summary>Begins to read the language's texts in the background. Whoever needs one earlier waits for it.</summary>
    public static void Begin(string language)
    {
        var table = new Lazy<TermTable>(() => TermTable.Read(language));
        Detached.Run(() => Task.Run(() => table.Value));
        Present.Set(language, table);
    }

    /// <summary>Reads the language's texts in the background, then changes every live text.</summary>
    /// <param name="alongside">What must change in the same frame.</param>
    public static async Task ChangeLanguageAsync(string language, Action? alongside = null)
    {
        var table = await Task.Run(() => TermTable.Read(language));
        alongside?.Invoke();
        Present.Set(language, new(table));
    }

    static ReflectionBinding Live(string term, (string Name, object? Value)[] parameters, BindingPriority priority) => new(nameof(LiveTable.Table))
    {
        Source = Present,
        Mode = BindingMode.OneWay,
        Priority = priority,
        Converter = new FuncValueConverter<TermTable, string>(table => Fill(table![term], parameters)),
    };

    static string Fill(string text, (string Name, object? Value)[] parameters) => parameters.Length == 0 ? text : Place().Replace(text, place =>
        parameters.FirstOrDefault(parameter => parameter.Name == place.Groups["name"].Value) is not ({ }, var value) ? place.Value
        : place.Groups["one"] is { Success: true } one ? (value is 1 ? one : place.Groups["many"]).Value
        : Convert.ToString(value, Culture) ?? "");

    /// <summary>A parameter's value, <c>{0}</c> or <c>{[NAME]}</c>, or the word that fits its number: <c>{0:pt|pts}</c>.</summary>
    [GeneratedRegex(@"\{\[?(?<name>\w+)\]?(:(?<one>[^|{}]*)\|(?<many>[^|{}]*))?\}")]
    private static partial Regex Place();

    /// <summary>Controls listen to it weakly: it keeps none of them alive.</summary>
    sealed class LiveTable : INotifyPropertyChanged
    {
        Lazy<TermTable> _table = new(() => TermTable.Read(LocalizationUtils.DEFAULT_LANGUAGE_CODE));

        public event PropertyChangedEventHandler? PropertyChanged;

        public string Language { get; private set; } = LocalizationUtils.DEFAULT_LANGUAGE_CODE;

        public TermTable Table => _table.Value;

        public void Set(string language, Lazy<TermTable> table)
        {
            (Language, _table) = (language, table);
            PropertyChanged?.Invoke(this, new(nameof(Table)));
        }
    }
}

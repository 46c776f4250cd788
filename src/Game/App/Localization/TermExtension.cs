using Avalonia.Data;

namespace Velmora.Game.App;

/// <summary>A text of the game that follows the language: <c>Text="{game:Term Common/Close}"</c>.</summary>
public sealed class TermExtension(string term)
{
    public BindingBase ProvideValue() => Terms.Live(term);
}

/*
 * Gathers the recipes of all groups into one list, built once, and finds them by name.
 */
namespace Velmora.Engine.Studio;

/// <summary>Every sound of the game.</summary>
public static partial class SoundBook
{
    public static IReadOnlyList<Recipe> All { get; } =
        [.. Interface, .. Cards, .. Currency, .. Packs, .. Match, .. Crowd, .. Rewards, .. Collection, .. Results, .. Music];

    /// <summary>
    /// Upper and lower case must match; the first recipe wins.
    /// </summary>
    public static Recipe? Find(string name) => All.FirstOrDefault(recipe => recipe.Name == name);
}

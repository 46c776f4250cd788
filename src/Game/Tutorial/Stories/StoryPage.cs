using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.Tutorial;

/// <param name="Picture">What stands in the light. Without it the background is the picture, and nothing darkens it.</param>
/// <param name="Background">Without one, the page stands in the player's own ground.</param>
/// <param name="NamesNarrator">Not where the words tell of him: they would seem to be his own.</param>
public sealed record StoryPage(Control? Picture, string Text, string? Sound = null, IImage? Background = null, bool NamesNarrator = true);

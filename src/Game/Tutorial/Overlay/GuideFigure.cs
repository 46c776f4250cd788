using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.Tutorial;

/// <summary>Brisa herself.</summary>
public sealed class GuideFigure : Image
{
    /// <summary>The text that she speaks while it is being written.</summary>
    public TextTypewriterController? Speech { get; set; }

    public void Wake() => Source ??= Pictures.Portrait(new("Brisa", Woman: true, Age: 44, Country: "ZM", ClubSeed: "League_FTUE"));
}

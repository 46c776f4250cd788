using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.UI;

/// <summary>The colours of a league's ball.</summary>
public sealed record FootballMaterial(string Leather, string Patches, string Seams);

/// <summary>A league's ball, in the size that it is given.</summary>
public partial class LeagueBall : Viewbox
{
    const string MATERIAL_NAME_PREFIX = "MV_Transition_Football_";

    [Inject] readonly ContentCatalogue _catalogue = null!;

    public LeagueBall() => InitializeComponent();

    /// <summary>A league without a ball of its own plays with the plain one.</summary>
    public async Task SetMaterial(string countryCode)
    {
        var key = MATERIAL_NAME_PREFIX + (countryCode == "FTUE" ? "O30" : countryCode);
        if (!_catalogue.Exists(key)) return;
        var material = await _catalogue.LoadAsync<FootballMaterial>(key);
        (Leather.Fill, Patches.Fill, Seams.Stroke) = (Brush.Parse(material.Leather), Brush.Parse(material.Patches), Brush.Parse(material.Seams));
    }
}

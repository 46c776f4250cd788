using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Stands for the cards of one edition in a pack: how many, and how good.</summary>
public partial class CardPreview : UserControl
{
    /// <summary>A count or a rating that isn't told.</summary>
    public const int None = -1;

    public CardPreview() => InitializeComponent();

    public CardPreview Init(string? edition, int ovrMin = None, int ovrMax = None, int count = None)
    {
        (Overall.IsVisible, Overall.Text) = (ovrMin != None, $"{ovrMin}-{ovrMax}");
        (Badge.IsVisible, Count.Text) = (count != None, $"x{count}");
        if (EditionLook.TryFindEdition(edition) is not { } look) return this;
        Caption.IsVisible = true;
        Edition.SetTerm(look.NameTerm);
        Beam.Background = look.Beam;
        Back.BorderBrush = look.Stripe ?? Back.BorderBrush;
        Logo.Data = look.Logo ?? Logo.Data;
        return this;
    }
}

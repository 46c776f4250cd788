using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Home;

/// <summary>No league has its emblems yet: a tier is only named.</summary>
public sealed class LeagueTierIcon : TextBlock
{
    protected override Type StyleKeyOverride => typeof(TextBlock);

    public Task InitAsync(int tierNumber, string countryCode)
    {
        Text = Terms.Get("SquadsMenu/Drawer/Tier", ("0", tierNumber));
        return Task.CompletedTask;
    }
}

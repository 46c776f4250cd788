using Avalonia.Controls;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>A ground behind a pause of the match. It lights up and comes slowly nearer.</summary>
public partial class ShortMatchBackground : Panel
{
    [Inject] readonly ContentCatalogue _catalogue = null!;

    public ShortMatchBackground() => InitializeComponent();

    public async Task UpdateTexture(Mood mood)
    {
        var grounds = (await _catalogue.LoadAsync<ShortmatchConfig>(nameof(ShortmatchConfig))).BackgroundDatabase[mood];
        Ground.Club = grounds[Random.Shared.Next(grounds.Length)];
    }

    /// <param name="share">Of its time on the screen.</param>
    public void Show(double share) => Camera.Pose(scale: 1 + 0.08 * share, opacity: share.Arrive(0, 0.15));
}

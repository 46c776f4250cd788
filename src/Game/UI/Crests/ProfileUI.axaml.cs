/*
 * Fills a picture and a name from one value, with a default for a missing picture.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.UI;

public readonly record struct ProfileUIData(IImage? ProfileTexture, string UserName);

/// <summary>A player's picture beside his name.</summary>
public partial class ProfileUI : UserControl
{
    /// <summary>
    /// Must be injected before a call without a picture, which reads it.
    /// </summary>
    [Inject] readonly PlayerManager _player = null!;

    public ProfileUI() => InitializeComponent();

    public void Initialize(ProfileUIData data)
    {
        Profile.Source = data.ProfileTexture ?? _player.DefaultProfilePicture;
        UserName.Text = data.UserName;
    }
}

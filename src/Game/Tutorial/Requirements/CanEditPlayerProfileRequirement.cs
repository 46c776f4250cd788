/*
 * Met while the view service finds the profile view and that view says its profile can be edited;
 * no view means no.
 */
using Velmora.Game.Framework;
using Velmora.Game.Social;

namespace Velmora.Game.Tutorial;

/// <summary>The player looks at his own profile.</summary>
public sealed class CanEditPlayerProfileRequirement : FtueRequirement
{
    [Inject] readonly IViewService _views = null!;

    public override bool IsMet() => _views.TryGetView<PlayerProfileView>(EViewKey.PlayerProfile, out var profile) && profile.CanEditProfile;
}

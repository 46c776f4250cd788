using Velmora.Game.PlayerStore;

namespace Velmora.Game.Tutorial;

/// <summary>Whether the player may pick a star.</summary>
public sealed class FtuePYSEnabledRequirement : FtueRequirement
{
    [Inject] readonly PlayerManager _player = null!;

    public bool PYSEnabled { get; init; }

    public override bool IsMet() => _player.PickYouStarFeatureFlagEnabled == PYSEnabled;
}

using Avalonia;
using Avalonia.Media;

namespace Velmora.Game.Rewards;

/// <summary>What the owner of a reward track keeps for each step, also while the step isn't on the screen.</summary>
public sealed class ClubProgressionRewardUIParam
{
    public Sprite? RewardSprite { get; set; }
    public Sprite? RewardCardPackStickerSprite { get; set; }

    /// <summary>Stands in the place of the sprite.</summary>
    public IImage? RewardPicture { get; set; }

    /// <summary>The reward in words.</summary>
    public string Value { get; set; } = "";

    public int DisplayedLevel { get; set; }
    public bool IsClaimed { get; set; }

    /// <summary>What the step asks for: supporters, points or tokens.</summary>
    public int ClubSupporters { get; set; }

    public ClubProgressionRewardUI.State CurrentState { get; set; }

    /// <summary>Gets the place of the reward's picture on the stage.</summary>
    public Action<Point>? ClaimLevelRewardsAction { get; set; }

    /// <summary>The owner plays it.</summary>
    public string? ClaimSoundEvent { get; set; }

    /// <summary>The league that the step opens; its crest stands in the place of the picture.</summary>
    public string UnlockableLeagueCountryCode { get; set; } = "";

    /// <summary>The player was sent to look at this step: it pops when it is first shown locked.</summary>
    public bool PlayPop { get; set; }

    /// <summary>The widget that shows the step just now.</summary>
    public ClubProgressionRewardUI? Instance { get; set; }
}

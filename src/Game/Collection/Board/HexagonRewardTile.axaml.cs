/*
 * Shows one of three faces of a flower's centre, chosen in Initialize: completed comes before
 * coming soon, and the reward is looked up only when neither applies. Afterwards the tile becomes
 * completed either at once through SetCompleted or through Unlock, which turns the piece over and
 * changes the face halfway. The state is kept in the visibility of Trophy, so IsCompleted turns
 * true only when the face changes.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>A flower's heart: what its full ring pays, under lock until then.</summary>
public partial class HexagonRewardTile : Hexagon
{
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    public HexagonRewardTile() => InitializeComponent();

    public bool IsCompleted => Trophy.IsVisible;

    public void Initialize(Tile tile, DivisionReward reward, bool isCompleted)
    {
        Tile = tile;
        if (isCompleted) SetCompleted();
        else if (IsComingSoon) SetComingSoon();
        else ShowReward(reward);
    }

    public Task Unlock() => TurnOver(() =>
    {
        SetCompleted();
        Play(Bursts.Sparks);
        Play(Bursts.Confetti);
        _sounds.Post("AUE_UI_COLLECTIONBOARD_REWARD_UNLOCKED");
    });

    public void SetCompleted()
    {
        Paint(_collection.Config.CompletedTileMaterial);
        Classes.Set("completed", true);
        (Prize.IsVisible, Soon.IsVisible, Trophy.IsVisible) = (false, false, true);
    }

    void SetComingSoon()
    {
        Paint(_collection.Config.ComingSoonTileMaterial);
        Classes.Replace(["blank"]);
        Soon.IsVisible = true;
    }

    void ShowReward(DivisionReward reward)
    {
        Sprite? sprite;
        // A whole number is an amount, so "250" gives quantity 250. Other text is the key of a
        // card pack, and the failed parse leaves quantity at 0, which hides the label below.
        if (int.TryParse(reward.Value, out var quantity)) sprite = _rewards.GetSpriteForCategory(reward.Kind, quantity);
        else if (!RewardUtils.PacksEditionConfig.TryGetPackTexture(reward.Value, out sprite))
        {
            TinyLog.Error("Cannot find card pack texture for key: " + reward.Value);
            return;
        }
        // An event picture replaces the reward's sprite and hides the amount, while the shine
        // still follows the reward's kind.
        var isSpecial = _stage.TryGetSpecialRewardForStageEvent(Tile.TileId, out var special);
        Picture.Source = isSpecial ? special : sprite?.Image;
        Shine.Fill = CardLook.Shine(_rewards.GetShineColor(reward.Kind));
        (Prize.IsVisible, Quantity.IsVisible, Quantity.Text) = (true, quantity >= 1 && !isSpecial, DataUtil.ToAmountText(quantity));
        Picture.Classes.Set("alone", !Quantity.IsVisible);
    }
}

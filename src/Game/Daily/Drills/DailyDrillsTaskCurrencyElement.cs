using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;
using static Velmora.Game.Rewards.DDRewardKind;

namespace Velmora.Game.Daily;

/// <summary>One reward of a drill, as a picture with its amount.</summary>
public sealed class DailyDrillsTaskCurrencyElement : Amount
{
    /// <summary>The kinds that have a badge, in the order of the badges.</summary>
    static readonly DDRewardKind[] Kinds =
        [CARD_PACK, COINS, GEMS, TALENT_TOKENS, WORLD_STAGE_CURRENCY, CLUB_SUPPORTERS, STAMINA_REFILL_BOOSTER, INJURY_HEAL_BOOSTER, WEEKLY_GOAL_POINTS];

    [Inject] readonly Frames _frames = null!;

    protected override Type StyleKeyOverride => typeof(Amount);

    /// <summary>The badges of a task. A booster of which the player can't take more is grey.</summary>
    public static IEnumerable<DailyDrillsTaskCurrencyElement> For(DailyDrillsTaskData task, ISceneObjectInstantiator instantiator)
    {
        foreach (var reward in Kinds.SelectMany(kind => task.Rewards.Where(reward => reward.RewardKind == kind)))
        {
            var badge = instantiator.Instantiate<DailyDrillsTaskCurrencyElement>();
            badge.Init(reward.RewardKind == CARD_PACK ? 1 : reward.RewardValue);
            badge.UpdateIcon(reward.RewardKind switch
            {
                STAMINA_REFILL_BOOSTER when task.IsNotAvailable => RewardUtils.GetCurrencyNotAvailableSprite(CurrencyType.StaminaRefill),
                INJURY_HEAL_BOOSTER when task.IsNotAvailable => RewardUtils.GetCurrencyNotAvailableSprite(CurrencyType.InjuryHeal),
                _ => RewardUtils.GetRewardSpriteForQuantity(reward.Category, isHD: false, quantity: 1),
            });
            yield return badge;
        }
    }

    public void Init(int amount) => Text = DataUtil.ToAmountText(amount);

    public void UpdateIcon(IImage? sprite) => Icon = sprite;

    public void PlayRedeemReadyIntroAnim() => Detached.Run(() => new Animator(this, _frames).PlayAsync("ready", Durations.Reveal));
}

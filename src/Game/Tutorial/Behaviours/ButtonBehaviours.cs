using Avalonia.Controls;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.Shop;

namespace Velmora.Game.Tutorial;

/// <summary>A drill that is done and waits to be paid.</summary>
public sealed class FtueClaimDailyDrillBehaviour : FtueButtonBehaviour
{
    protected override Control? FindTarget() => Screen<DailyDrillsView>(EViewKey.DailyDrills)?.GetCompletedTaskTransform()?.Button;
}

/// <summary>The club level whose reward is England.</summary>
public sealed class FtueClaimEnglandLeagueBehaviour : FtueButtonBehaviour
{
    public override double Patience => ShortPatience;

    protected override Control? FindTarget() => Screen<ClubProgressionView>(EViewKey.ClubProgression)?.GetEnglandLeagueButton();
}

/// <summary>The first of the shop's special packs.</summary>
public sealed class FtueShopWelcomePackBehaviour : FtueButtonBehaviour
{
    protected override Control? FindTarget() => Screen<ShopView>(EViewKey.Shop)?.SpecialCardOfferButtons is [var first, ..] ? first : null;
}

/// <summary>The first reward of a league's prestige track.</summary>
public sealed class FtueLeagueRewardButtonBehaviour : FtueButtonBehaviour
{
    protected override Control? FindTarget() => Screen<LeagueRewardsView>(EViewKey.LeagueRewards)?.ShowFirstClaimButton();
}

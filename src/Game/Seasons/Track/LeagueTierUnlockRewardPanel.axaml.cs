/*
 * Announces a won tier key with a title, a sound and the tier's icon, until the owner calls Hide.
 */
using Velmora.Game.App;
using Velmora.Game.Leagues;

namespace Velmora.Game.Seasons;

/// <summary>The season has won the key to the next tier.</summary>
public partial class LeagueTierUnlockRewardPanel : SeasonPanel
{
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    public LeagueTierUnlockRewardPanel() => InitializeComponent();

    public void Init(int tierId)
    {
        // Without the tier or a current league the panel doesn't open, yet the caller's wait runs
        // on. The flag comes from the current league.
        if (_leagues.GetTierConfig(tierId) is not { } tier || _leagues.CurrentLeague is not { } league) return;
        Title.SetTerm("Leagues/Popup/TierUnlocked_Title", ("PARAM_VALUE", tier.TierNumber));
        _sounds.Post("AUE_UI_LEAGUES_PROMOTION");
        Detached.Run(() => Task.WhenAll(TierIcon.InitAsync(tier.TierNumber, league.CountryCode, false), Appear(Frame)));
    }

    public void Hide() => Disappear();
}

using Velmora.Game.Backend;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.Seasons;

/// <summary>
/// The card and the free kick's prize that a league's running season has brought, kept on this machine for its summary.
/// What another account has left here is forgotten, and so is what can't be read.
/// </summary>
public sealed class StoredSeasonRewards(PreferenceStore preferences, PlayerManager player, LeagueService leagues)
{
    const string CardKey = "league_rewarded_card_", FreeKickKey = "league_freekick_reward_", OwnerKey = "league_rewards_owner";

    public CardData? GetCard(int leagueId) => Read<CardData>(CardKey + leagueId);

    public void SetCard(int leagueId, CardData card) => Write(CardKey + leagueId, card);

    public RewardData? GetFreeKick(int leagueId) => Read<RewardData>(FreeKickKey + leagueId);

    public void SetFreeKick(int leagueId, RewardData prize) => Write(FreeKickKey + leagueId, prize);

    public void Forget(int leagueId)
    {
        preferences.Delete(CardKey + leagueId);
        preferences.Delete(FreeKickKey + leagueId);
    }

    T? Read<T>(string key) where T : class
    {
        ForgetOtherAccount();
        return preferences.Read<T>(key);
    }

    void Write(string key, object value)
    {
        ForgetOtherAccount();
        preferences.Write(key, value);
    }

    void ForgetOtherAccount()
    {
        var account = player.GetUserDetails()?.CoreId ?? "";
        if (preferences.GetText(OwnerKey, account) != account)
            foreach (var league in leagues.Config.Leagues) Forget(league.Id);
        preferences.Set(OwnerKey, account);
    }
}

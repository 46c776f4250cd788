using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Seasons;

/// <summary>
/// The card and the free kick's prize that a league's running season has brought, kept on this machine for its summary.
/// What can't be read is forgotten.
/// </summary>
public sealed class StoredSeasonRewards(PreferenceStore preferences)
{
    const string CardKey = "league_rewarded_card_", FreeKickKey = "league_freekick_reward_";

    public CardData? GetCard(int leagueId) => preferences.Read<CardData>(CardKey + leagueId);

    public void SetCard(int leagueId, CardData card) => preferences.Write(CardKey + leagueId, card);

    public RewardData? GetFreeKick(int leagueId) => preferences.Read<RewardData>(FreeKickKey + leagueId);

    public void SetFreeKick(int leagueId, RewardData prize) => preferences.Write(FreeKickKey + leagueId, prize);

    public void Forget(int leagueId)
    {
        preferences.Delete(CardKey + leagueId);
        preferences.Delete(FreeKickKey + leagueId);
    }
}

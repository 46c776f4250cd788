/*
 * Sets reward tracks, previews rewards and copies the reward log. The actions read the values that
 * the panel has written into the properties by the time they are pressed. The two track actions
 * send the wanted amount to the server and then fetch the tracks again, so that the client catches
 * up with it. The preview sends no query: CreatePreview builds the reward data from the chosen
 * pack and amounts, and the rewards service shows it.
 */
using System.ComponentModel;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.DevTools;

public sealed class RewardsCheats(
    PlayerManager player, RewardsService rewards, QueryManager queries, LeagueService leagues, ClubProgressionService club, DebugConsole console, DesktopService desktop)
{
    /// <summary>
    /// A pack needs its own arm in CreatePreview. Without one it falls, like None, to the last arm
    /// and brings no cards.
    /// </summary>
    public enum RewardCardPacks
    {
        None = 0,
        ManPack = 1,
        WomanPack = 2,
        MysteryFive = 3,
        MysteryTen = 4,
        DUELO_1 = 5,
        DUELO_2 = 6,
        FTUE = 7,
    }

    /// <summary>The "trackId" of each league in the server's world.</summary>
    public enum LeagueRewardTrackIds
    {
        England = 108,
        France = 109,
        Spain = 110,
        Italy = 111,
        USA = 112,
        Youth = 113,
        Veterans = 114,
        WorldStage = 115,
        /// <summary>
        /// The reset of the tutorial sends this id to set its track to 0.
        /// </summary>
        FTUE = 121,
    }

    /// <summary>Who has played the last match.</summary>
    public static string? UserId { get; set; } = "";

    /// <summary>
    /// Heads the copied reward log together with the user's id.
    /// </summary>
    public static string? MatchId { get; set; } = "";

    [Category("Rewards")]
    public int Coins { get; set; }

    [Category("Rewards")]
    public int ClubSupporters { get; set; }

    [Category("Rewards")]
    public int EventTokens { get; set; }

    [Category("Rewards")]
    public RewardCardPacks CardPack { get; set; } = RewardCardPacks.ManPack;

    [Category("LeagueRewardTrack")]
    public LeagueRewardTrackIds LeagueRewardTrackId { get; set; } = LeagueRewardTrackIds.England;

    [Category("LeagueRewardTrack")]
    public int WantedRewardTrackAmount { get; set; }

    [Category("ClubProgressionTrack")]
    public int WantedClubProgressionTrackAmount { get; set; }

    [Category("LeagueRewardTrack")]
    public async Task SET_LEAGUE_REWARD_TRACK_AMOUNT()
    {
        var answer = await queries.Send(new SetLeagueRewardTrackAmountCheatQuery(WantedRewardTrackAmount, (int)LeagueRewardTrackId));
        // Only a warning: the tracks are fetched all the same.
        if (answer.Data is { Status: false }) TinyLog.Warning($"The club hasn't entered the league {LeagueRewardTrackId} yet.");
        await leagues.FetchRewardTracks();
    }

    [Category("ClubProgressionTrack")]
    public async Task SET_CLUB_PROGRESSION_TRACK_AMOUNT()
    {
        await queries.Send(new SetClubProgressionTrackAmountCheatQuery(WantedClubProgressionTrackAmount));
        await club.FetchUserClubProgression();
    }

    /// <summary>
    /// Picks the log lines that contain [REWARDS], the oldest first, one to a line. The console
    /// keeps a limited number of lines, so rewards from long ago may be missing.
    /// </summary>
    [Category("Rewards")]
    public Task REWARD_LOGS_TO_CLIPBOARD() => desktop.CopyToClipboard(
        $"User Id: {UserId} -> Last Match Id: {MatchId}\n"
        + string.Concat(console.Entries.Where(entry => entry.Message.Contains("[REWARDS]")).Select(entry => entry.Message + "\n")));

    /// <summary>Only shows: the player gets nothing.</summary>
    [Category("Rewards")]
    public async Task PREVIEW_REWARDS_COINS()
    {
        AdminPanel.ClosePanel();
        await rewards.Show(CreatePreview());
    }

    RewardData CreatePreview()
    {
        // Gives the number of cards, the key of the pack and the edition that all its cards take,
        // or null where each keeps its own. DUELO_1 makes three cards, all of them "Rising Stars".
        var (count, key, edition) = CardPack switch
        {
            RewardCardPacks.ManPack => (1, "mens_single_gems", null),
            RewardCardPacks.WomanPack => (1, "womens_single_gems", null),
            RewardCardPacks.MysteryFive => (5, "mystery_five_gems", null),
            RewardCardPacks.MysteryTen => (10, "mystery_five_gems", null),
            RewardCardPacks.DUELO_1 => (3, "duelo_1_pack", "Rising Stars"),
            RewardCardPacks.DUELO_2 => (3, "duelo_2_pack", "Vadi de rar Irazar 2024"),
            RewardCardPacks.FTUE => (1, "pennant_signup", null),
            _ => (0, "mens_single_gems", (string?)null),
        };
        var reserve = player.GetFootballerReserve().ToArray();
        // GetItems throws on an empty array, so an empty reserve gives no cards. It may draw the
        // same footballer more than once. The cards are copied because the next line writes to
        // them, and the player's own must keep their edition.
        List<CardData> cards = reserve is [] ? [] : [.. Random.Shared.GetItems(reserve, count).Select(footballer => footballer.CardData.Copy())];
        foreach (var card in cards) card.Edition = edition ?? card.Edition;
        var preview = new RewardData { CardPackKey = key, CardPackCards = cards };
        preview.AddReward(RewardKinds.Coins, Coins);
        preview.AddReward(RewardKinds.Supporters, ClubSupporters);
        preview.AddReward(RewardKinds.EventTokens, EventTokens);
        // Counts the cards really drawn, which is 0 for None or an empty reserve.
        preview.AddReward(RewardKinds.CardPack, cards.Count);
        return preview;
    }
}

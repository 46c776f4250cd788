/*
 * Shows players and neighbours to a visitor, one by id or a page at a time, and records likes.
 * Everybody finds the owners, and Answer gives each the same shape, whichever query asked. Like
 * writes the rows that Answer counts, so a new like shows in the next answer.
 */
using System.Globalization;
using Velmora.Server.Boards;
using Velmora.Server.Cards;
using Velmora.Server.GraphQl;
using Velmora.Server.Pictures;
using Velmora.Server.Players;
using Velmora.Server.Squads;
using Velmora.Server.Storage;
using Dice = Velmora.Art.Dice;

namespace Velmora.Server.Profiles;

/// <summary>What everybody may see of a player.</summary>
sealed class ProfileOperations(Database data, Everybody everybody, Pins pins, CardAnswers cards, Progress progress, Leaderboards boards) : IOperations
{
    const int PageSize = 20;

    [Query("social.getPlayerProfile")]
    public object? Profile(Player player, string userId) => everybody.Find(userId) is { } owner ? Answer(owner, player) : null;

    [Query("social.getSocialProfileBatch")]
    public object Page(Player player, int cursor)
    {
        var (others, next) = everybody.Beside(player, cursor, PageSize);
        // The previous cursor stops at zero: 50 leads to 30, and 5 to 0. The profiles are answered
        // lazily, so the queries in Answer run only when the list is gone through.
        return new { previousCursor = Math.Max(cursor, PageSize) - PageSize, nextCursor = next, profiles = others.Select(owner => Answer(owner, player)) };
    }

    /// <summary>A second like changes nothing.</summary>
    [Mutation("social.likeUserProfile")]
    public bool Like(Player player, string likedUserId)
    {
        if (likedUserId == player.Id || everybody.Find(likedUserId) is null)
            throw new Refusal("You can't like this club.");
        // The primary key of profile and player makes a repeated like a conflict, which "or
        // ignore" drops.
        data.Run("insert or ignore into likes values ($profile, $player)", ("$profile", likedUserId), ("$player", player.Id));
        return true;
    }

    object Answer(Player owner, Player visitor)
    {
        var level = progress.ClubLevel(owner.Supporters);
        // For a real player the default is three zeros, so the sums below show just what he has.
        var past = everybody.IsNeighbour(owner.Id) ? MadeUpPast(owner, level) : default;
        // In SQLite total gives 0.0 where there are no rows, while sum would give null; it is a
        // floating number, hence GetDouble.
        var (likes, isLiked) = data.First("select count(*), total(player = $visitor) from likes where profile = $profile",
            row => (row.GetInt32(0), row.GetDouble(1) > 0), ("$profile", owner.Id), ("$visitor", visitor.Id));
        return new
        {
            userId = owner.Id,
            username = owner.Name,
            profilePictureUrl = Gallery.Avatar(owner.Id),
            cardCount = owner.Cards.Count + past.Cards,
            completedSetsCount = owner.Album.Completed.Count + past.Sets,
            likesReceivedCount = likes + past.Likes,
            isLikedByMe = isLiked,
            clubProgression = new { level, id = level - 1, supportersCount = owner.Supporters.ToString(CultureInfo.InvariantCulture) },
            club = SquadAnswers.Club(owner.Club),
            topCards = cards.Cards(owner, pins.Of(owner)),
        };
    }

    /// <summary>A neighbour has only his eleven: the rest is what a club of his level would have gathered, and the sets that the leaderboard tells of.</summary>
    (int Cards, int Sets, int Likes) MadeUpPast(Player neighbour, int level)
    {
        var dice = new Dice($"past/{neighbour.Id}");
        var sets = boards.SetsOf(neighbour);
        // Six cards for each level or set, whichever are more, keep the cards in step with the
        // sets. Level 5 with 2 sets gives 30 and a throw below 30, and likes from a throw below
        // 17.
        return (Math.Max(level, sets) * 6 + dice.Below(level * 4 + 10), sets, dice.Below(level * 3 + 2));
    }
}

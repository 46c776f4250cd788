/*
 * Makes friends through invitation codes and rewards the one who invited. Invite hands out the
 * player's code and starts a wait. Accept finds the sender by that code, while CatchUp picks a
 * neighbour once the wait has lasted long enough. Both end in Bring, which stores the friendship,
 * promises the track's steps and ends the wait. Codes and friendships are in the database; the
 * count and the start of the wait are in the host's Referrals.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Neighbours;
using Velmora.Server.Pictures;
using Velmora.Server.Players;
using Velmora.Server.Profiles;
using Velmora.Server.Rewards;
using Velmora.Server.Storage;

namespace Velmora.Server.Friends;

/// <summary>Who takes an invitation becomes the friend of its sender, and counts on the sender's track. When nobody does, a neighbour comes.</summary>
sealed class Friendships(World world, Database data, Everybody everybody, Neighbourhood neighbours, RewardGiver rewards, SecretDice chance)
    : IOperations, ITracks, ICatchUp
{
    readonly Track _track = new("friends", world.Friends.Track) { OpenStatus = "ACTIVE" };

    /// <summary>A player has one code for all whom he invites. It is not his id, which every profile tells.</summary>
    [Mutation("user.createUserInvitation")]
    public string Invite(Transaction transaction, Player player)
    {
        // The player column is unique: on a second call the new code is ignored, and the query
        // below returns the first one.
        data.Run("insert or ignore into invitations values ($code, $player)", ("$code", Guid.NewGuid().ToString()), ("$player", player.Id));
        // Inviting again during a wait doesn't start it anew.
        player.Referrals.OpenSince ??= transaction.Now;
        return data.First("select code from invitations where player = $player", row => row.GetString(0), ("$player", player.Id))!;
    }

    [Mutation("user.acceptInvitation")]
    public object Accept(Transaction transaction, Player player, string inviteCode)
    {
        var sender = data.First("select player from invitations where code = $code", row => row.GetString(0), ("$code", inviteCode))
            ?? throw new Refusal("There is no such invitation.", "invitation_unknown");
        if (sender == player.Id)
            throw new Refusal("This invitation is your own.", "invitation_own");
        // The caller's own rows are enough, as Bring writes each friendship in both directions.
        if (FriendsOf(player).Exists(friend => friend.Id == sender))
            throw new Refusal("You are friends already.", "already_friends");
        var host = transaction.Player(sender);
        Bring(host, player.Id, transaction.Now);
        return Answer(host, transaction.Now);
    }

    [Query("user.getFriends")]
    public object Friends(Player player) =>
        from friend in FriendsOf(player)
        let found = everybody.Find(friend.Id)
        where found is not null
        select Answer(found, friend.Since);

    public IEnumerable<object> Of(Player player, string type) => type == "SOCIAL_REFERRALS" ? [_track.Answer(player, player.Referrals.Brought, "Referrals")] : [];

    /// <summary>
    /// Without an open invitation the right side is null, and the comparison is false. Real friends
    /// count towards the limit too, since Brought doesn't tell them from neighbours.
    /// </summary>
    public bool IsDue(Player player, DateTimeOffset now) =>
        player.Referrals.Brought < world.Friends.NeighboursUpTo && now >= player.Referrals.OpenSince?.AddHours(world.Friends.NeighbourAfterHours);

    public void CatchUp(Transaction transaction, Player player)
    {
        // Present friends are left out, because the table's primary key would refuse the same pair
        // again.
        var strangers = neighbours.All.Select(neighbour => neighbour.Id).Except(FriendsOf(player).Select(friend => friend.Id));
        Bring(player, chance.For(player).Pick([.. strangers]), transaction.Now);
    }

    /// <summary>In whole seconds, as clients remember their last look.</summary>
    void Bring(Player host, string guest, DateTimeOffset now)
    {
        data.Run("insert into friends values ($host, $guest, $since), ($guest, $host, $since)", ("$host", host.Id), ("$guest", guest), ("$since", now.ToUnixTimeSeconds()));
        // Arguments are evaluated from left to right: with 2 brought so far, this asks for the
        // steps crossed from 2 to 3 and leaves 3 stored.
        foreach (var step in _track.Crossed(host.Referrals.Brought, ++host.Referrals.Brought))
            rewards.Promise(host, BundleKind.TrackTask, _track.IdOf(step), step.Reward);
        // No further neighbour comes until Invite is called again, which sets a new start.
        host.Referrals.OpenSince = null;
    }

    List<(string Id, DateTimeOffset Since)> FriendsOf(Player player) => data.All(
        "select friend, since from friends where player = $player order by since", row => (row.GetString(0), DateTimeOffset.FromUnixTimeSeconds(row.GetInt64(1))), ("$player", player.Id));

    static object Answer(Player friend, DateTimeOffset since) =>
        new { username = friend.Name, profilePictureUrl = Gallery.Avatar(friend.Id), friendSince = since, club = new { crestUrl = Gallery.Crest(friend.Club.Crest) } };
}

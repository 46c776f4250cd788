/*
 * Checks what players do with each other: invitations, friends, likes, the feed and pinned cards.
 * Requests act for the player whose token the server object holds, and PlayAsGuest switches to a
 * new one. The helpers Invite, Accept and Like therefore depend on who played last, and a test
 * that returns to an earlier player must have kept his token.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Changes;

namespace Velmora.Tests;

public class SocialTests
{
    /// <summary>
    /// The code can be used by several players, but a friendship exists once, whichever side
    /// invites. A reward for a number of friends is paid once, even if the number falls and rises
    /// again.
    /// </summary>
    [Fact]
    public async Task An_invitation_makes_two_players_friends_once_and_a_deleted_friend_pays_no_step_twice()
    {
        await using var server = await TestServer.StartAsync();
        var host = await server.PlayAsGuest();
        // The tuple takes the host's token along with his code, before the guest's replaces it.
        var (code, hostToken) = (await Invite(server), server.Token);
        Assert.Equal("invitation_own", TestServer.Code(await Accept(server, code)));

        var guest = await server.PlayAsGuest();
        // The host's player id is no invitation, though it is a valid id.
        Assert.Equal("invitation_unknown", TestServer.Code(await Accept(server, host)));
        Assert.Null(TestServer.Refusal(await Accept(server, code)));
        Assert.Equal("already_friends", TestServer.Code(await Accept(server, code)));
        var back = await Invite(server);
        // Back to the host, who now answers the guest's own invitation and finds that they are
        // friends already.
        server.Token = hostToken;
        Assert.Equal("already_friends", TestServer.Code(await Accept(server, back)));

        // Gives the guest a like from the host, so that the check after the deletion also covers
        // what a like leaves behind.
        await Like(server, guest);
        await server.Service<Transactions>().Run(transaction => transaction.Delete(guest));
        Assert.DoesNotContain(server.Rows(), row => row.Contains(guest));
        await server.PlayAsGuest();
        await Accept(server, code);
        // The host went from one friend to none and back to one, but only the first time brought a
        // bundle.
        Assert.Single(server.Player(host).Bundles, bundle => bundle.Source.StartsWith("friends/"));
    }

    /// <summary>
    /// Without an invitation nobody comes. The one made at hour 30 has no effect after 23 hours and
    /// brings a friend after 24. The invitation made one hour earlier brings nobody of its own, not
    /// even 48 hours later. Two more bring friends two and three, and after the third friend
    /// invitations bring no neighbours.
    /// </summary>
    [Fact]
    public async Task Neighbours_take_an_invitation_after_a_day_for_the_first_steps_only()
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();
        List<int> friends = [];
        foreach (var (invites, hours) in new[] { (false, 30), (true, 23), (true, 1), (false, 48), (true, 24), (true, 24), (true, 24) })
        {
            if (invites) await Invite(server);
            server.Clock.Turn(TimeSpan.FromHours(hours));
            friends.Add((await server.Ask("{ user { getFriends { username } } }"))["data"]!["user"]!["getFriends"]!.AsArray().Count);
        }
        Assert.Equal([0, 0, 1, 1, 2, 3, 3], friends);
    }

    /// <summary>
    /// The other player heads each page, with one like although it was sent twice, and the
    /// remaining 19 places go to neighbours.
    /// </summary>
    [Fact]
    public async Task Each_page_of_the_feed_begins_with_real_players_and_a_like_counts_once()
    {
        await using var server = await TestServer.StartAsync();
        var other = await server.PlayAsGuest();
        var self = await server.PlayAsGuest();
        await Like(server, other);
        await Like(server, other);
        Assert.NotNull(TestServer.Refusal(await Like(server, self)));
        Assert.NotNull(TestServer.Refusal(await Like(server, "nobody")));

        List<string> neighbours = [];
        var cursor = 0;
        for (var pages = 0; pages < 11; pages++)
        {
            var page = (await server.Ask("query($cursor: Int!) { social { getSocialProfileBatch(cursor: $cursor) { nextCursor profiles { userId likesReceivedCount isLikedByMe } } } }",
                new { cursor }))["data"]!["social"]!["getSocialProfileBatch"]!;
            var profiles = page["profiles"]!.AsArray();
            Assert.Equal((20, other, 1, true), (profiles.Count, (string)profiles[0]!["userId"]!, (int)profiles[0]!["likesReceivedCount"]!, (bool)profiles[0]!["isLikedByMe"]!));
            neighbours.AddRange(profiles.Skip(1).Select(profile => (string)profile!["userId"]!));
            cursor = (int)page["nextCursor"]!;
        }
        // Eleven pages give 11 × 19 = 209 neighbours. The first 200 all differ and there are no
        // more than 200, so the feed shows each of them before it begins again.
        Assert.Equal((200, 200), (neighbours.Distinct().Count(), neighbours.Take(200).Distinct().Count()));
    }

    [Fact]
    public async Task Only_own_cards_are_pinned_and_one_that_is_gone_is_replaced_in_its_slot()
    {
        await using var server = await TestServer.StartAsync();
        var foreign = server.Player(await server.PlayAsGuest()).Cards[0].Id;
        var self = await server.PlayAsGuest();
        string[] own = [.. server.Player(self).Cards.TakeLast(4).Select(card => card.Id)];
        // Four cards are too many, the same card can't be pinned twice, and a card of another
        // player can't be pinned.
        foreach (var wrong in new[] { own, [own[0], own[0]], [own[0], foreign] })
            Assert.NotNull(TestServer.Refusal(await Pin(wrong)));

        await Pin(own[1..]);
        // Removes the middle one of the three pinned cards. The outer two must keep their places,
        // and another card fills the gap.
        await server.Change(self, player => player.Cards.RemoveAll(card => card.Id == own[2]));
        var answer = await server.Ask("query($self: Uuid!) { social { getPlayerProfile(userId: $self) { topCards { userCardId } } } }", new { self });
        var shown = answer["data"]!["social"]!["getPlayerProfile"]!["topCards"]!.AsArray().Select(card => (string)card!["userCardId"]!).ToList();
        Assert.Equal((own[1], own[3]), (shown[0], shown[2]));
        Assert.DoesNotContain(shown[1], own[1..]);

        Task<JsonNode> Pin(string[] ids) => server.Ask("mutation($ids: [Uuid!]!) { social { pinCardsToProfile(userCardIds: $ids) } }", new { ids });
    }

    static async Task<string> Invite(TestServer server) => (string)(await server.Ask("mutation { user { createUserInvitation } }"))["data"]!["user"]!["createUserInvitation"]!;

    static Task<JsonNode> Accept(TestServer server, string code) => server.Ask("mutation($code: Uuid!) { user { acceptInvitation(inviteCode: $code) { username } } }", new { code });

    static Task<JsonNode> Like(TestServer server, string id) => server.Ask("mutation($id: Uuid!) { social { likeUserProfile(likedUserId: $id) } }", new { id });
}

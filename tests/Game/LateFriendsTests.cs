/*
 * Checks that FriendsReferralService drops a friends list that was asked for by one player and
 * arrives when another has logged in. The change of player happens inside the fake server's
 * answer, so the request starts under the token "first" and ends under "second".
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class LateFriendsTests
{
    readonly FakeServer _server = new();

    [AvaloniaFact]
    public async Task Friends_that_come_after_a_change_of_player_are_dropped()
    {
        var (queries, bus) = (_server.CreateQueries(), new Bus());
        queries.AuthToken = "first";
        var friends = new FriendsReferralService(queries, null!, null!, null!, null!, null!, null!, null!, null!, bus);
        _server.Answer("getFriends", () =>
        {
            // as AuthenticationManager does it
            queries.AuthToken = "";
            queries.ChangePlayer();
            bus.Publish(new LogOutEvent());
            queries.AuthToken = "second";
            queries.ChangePlayer();
            bus.Publish(new LoginEvent("Guest", true));
            // The answer is well formed and holds one friend, so the count of 0 below means that
            // it was dropped, not that it was empty.
            return new(System.Net.HttpStatusCode.OK) { Content = new StringContent("""{"data":{"user":{"getFriends":[{"username":"Friend of the first","friendSince":"2026-08-01T12:00:00Z"}]}}}""") };
        });

        Assert.False(await friends.FetchFriends());
        Assert.Equal(0, friends.GetFriendsCount());
    }
}

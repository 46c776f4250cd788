/*
 * Plays the friend-invitation feature through its screens: sharing a code, accepting it,
 * presenting new friends and collecting their rewards. A test starts a Journey for the player and,
 * where a friend is needed, joins an OtherPlayer whose own queries create or accept invitations.
 * The static helpers at the end carry the shared path: OpenFriends goes from home to the friends
 * screen, Invite reads the code there, Accept uses it as somebody else, and ComeHome closes the
 * screen. They depend on where the player stands, so their order matters.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class FriendJourneys
{
    [AvaloniaFact]
    public async Task Rewards_that_failed_to_come_are_asked_for_again()
    {
        await using var player = Journey.Start();
        player.AllowLoggedErrors();
        // The refusal is in force before sign-in and until the block ends, so the rewards cannot
        // arrive in the background. Retry must be pressed after the block, or it would be refused
        // again.
        using (player.Line.Refuse("SOCIAL_REFERRALS"))
        {
            await player.SignIn();
            await player.While(player.Go(EGameState.FriendsReferralReward));
            await player.See("Nothing is lost");
            player.Picture();
        }

        await player.Press("Retry");

        await player.See("3 friends");
        Assert.False(player.CanPress("Retry"));
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Invited_friends_are_presented_once_and_then_bring_their_pack(string language)
    {
        await using var player = Journey.Start(language: language);
        await player.SignIn();
        List<SocialReferNewFriendViewAnalyticEvent> presented = [];
        using var listening = player.Get<Bus>().Subscribe<SocialReferNewFriendViewAnalyticEvent>(presented.Add);
        // Invite leaves the player on the friends screen. Both friends then accept the same code,
        // so the code has to survive its first use.
        var code = await Invite(player);
        using var first = await Accept(player, code);
        using var second = await Accept(player, code);

        await player.Keys(Key.Escape);
        await player.See(IsHere(first.Stored.Name));
        await player.Pass(0.5);
        player.Picture("friend");
        // While a friend is presented the view service must report itself busy, because other
        // notices wait for it to be quiet.
        Assert.False(player.Get<IViewService>().IsQuiet, "The guide or another notice could come over the friends.");
        // The doubled press and the touch that follows must together dismiss just the first
        // friend; if the extra input carried over, the second would not be seen.
        await player.Press("Continue", times: 2);
        await player.Touch(new Avalonia.Point(720, 1200));
        await player.See(IsHere(second.Stored.Name));
        await player.Pass(3);
        // Counted before the pack is opened, so that the later check can demand exactly one more
        // card.
        var cards = player.Stored.Cards.Count;
        Assert.Contains(player.Stored.Bundles, bundle => bundle.Source == "friends/1");
        await player.Keys(Key.Enter);
        await player.TakePack();
        await player.Until(() => !player.Seen<FriendsReferralAcceptedInviteView>().Any(), "come home");
        Assert.Equal(cards + 1, player.Stored.Cards.Count);

        await OpenFriends(player);
        // Two accepted friends complete the first of the five steps and leave the other four open.
        Assert.Equal([true, false, false, false, false], player.Seen<FriendsReferralRewardElement>().Select(step => step.IsDone));
        player.Picture("track", large: true);
        await ComeHome(player);
        // Compared after the screen has been opened and left once more, so a friend presented
        // again would make the list longer than two.
        Assert.Equal([new(2, first.Stored.Name, "fullscreen"), new(2, second.Stored.Name, "fullscreen")], presented);
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task An_invitation_is_taken_once_wherever_its_link_finds_the_player(bool isAway)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        using var host = await OtherPlayer.Join(player);
        var link = $"tessaroll://friends-referral/{await host.Get(new CreateUserInvitationQuery())}";
        // The link is tried both from home and from the friends screen.
        if (isAway) await OpenFriends(player);
        await player.Pass(2);

        player.OpenLink(link);
        await player.See($"You and {host.Stored.Name} are friends now");
        // Asked from the host's side, and Single fails if the friendship is missing or entered
        // twice.
        Assert.Equal(player.Stored.Name, Assert.Single((await host.Get(new GetFriendsQuery())).Friends).UserName);

        // ComeHome also proves that the one who accepted gets no fullscreen presentation of the
        // host.
        await OpenFriends(player);
        await ComeHome(player);
        // Announced before the link is opened again, since the second acceptance is meant to log
        // this error. The host's count must then still be 1.
        player.ExpectError("Accept Friend Invitation error : You are friends already.");
        player.OpenLink(link);
        await player.See(Terms.Get("InviteFriends/InviteFriends_Toast_NotAccepted"));
        Assert.Equal(1, host.Stored.Referrals.Brought);
    }

    [AvaloniaFact]
    public async Task A_neighbour_comes_after_a_day_and_is_not_missed_when_the_list_fails()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await Invite(player);
        // 25 hours lie safely past the one day after which the neighbour comes.
        await player.Skip(TimeSpan.FromHours(25));
        await player.While(player.Get<FriendsReferralService>().FetchFriends());
        await player.Pass(2);

        // The list is refused just while the player returns home, the moment at which the new
        // friend would be presented. Opening and closing the screen after the block gives the
        // presentation its second chance.
        using (player.Line.Refuse("getFriends"))
        {
            player.AllowError("Failed to fetch friends");
            await player.Press("Close");
            await player.TakePack();
            await player.Pass(2);
        }
        await OpenFriends(player);
        await player.Press("Close");
        await player.See("is here!");
    }

    [AvaloniaFact]
    public async Task Without_a_code_nothing_is_shared_and_a_second_press_makes_no_second_invitation()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await OpenFriends(player);
        // One answer arrives without an invitation in it; later requests are answered as usual.
        player.Line.Answer("createUserInvitation", new { data = new { user = new { } } }, times: 1);
        await player.Press("Invite");
        await player.See(Terms.Get("MarketMenu/GeneralError"));
        Assert.False(player.Sees("?_p="));

        await player.Press("Invite", times: 2);
        await player.See("?_p=");
        // One request for the answer without a code and one for the doubled press: 1 + 1 = 2. A
        // total of 3 would mean that the second press had got through.
        Assert.Equal(2, player.Line.Count("createUserInvitation"));
    }

    [AvaloniaFact]
    public async Task The_friends_toast_stays_until_it_is_pressed()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        using var host = await OtherPlayer.Join(player);
        // Accepting through the service returns the inviter, with whom the toast is then shown
        // directly on the home view.
        var inviter = await player.While(player.Get<FriendsReferralService>().AcceptFriendInvite(await host.Get(new CreateUserInvitationQuery())));
        var closed = 0;
        (await player.Find<HomeView>()).Cover<FriendsReferralToast>().Show(inviter, () => closed++);
        await player.Pass(1);
        await player.See($"You and {host.Stored.Name}");
        player.Picture();
        await player.Press("Dismiss");
        await player.NoLongerSee("are friends now");
        Assert.Equal(1, closed);
    }

    static string IsHere(string name) => Terms.Get("InviteFriends/InviteFriends_FriendAccepted", ("PARAM_VALUE", name));

    /// <summary>
    /// Needs a screen on which More can be pressed, and returns once the view is fully opened, so
    /// callers can press its buttons at once.
    /// </summary>
    static async Task OpenFriends(Journey player)
    {
        await player.Press("More");
        await player.Press("FriendsReferralReward");
        await player.Find<FriendsReferralRewardView>(view => view.ViewState == EViewState.Opened);
    }

    /// <summary>And nobody is presented there.</summary>
    static async Task ComeHome(Journey player)
    {
        // Home must be ready to play before the check, because a friend's presentation would still
        // be absent while the screen is closing.
        await player.Press("Close");
        await player.Find<HomeView>(home => home.IsOpen && home.ReadyToPlay);
        Assert.Empty(player.Seen<FriendsReferralAcceptedInviteView>());
    }

    /// <returns>The code in the text that the player is given.</returns>
    static async Task<string> Invite(Journey player)
    {
        await OpenFriends(player);
        await player.Press("Invite");
        await player.See("/invite?_p=");
        player.Picture("invitation");
        // Single demands exactly one text with the marker, and whatever follows the marker is the
        // code: "…/invite?_p=AB12" gives "AB12". Text placed after the code would become part of
        // it.
        var code = player.Read().Single(text => text.Contains("?_p=")).Split("?_p=")[1];
        await player.Press(Terms.Get("Common/Copy"));
        return code;
    }

    /// <summary>
    /// The caller owns the returned player and must dispose of it.
    /// </summary>
    static async Task<OtherPlayer> Accept(Journey player, string code)
    {
        await player.Pass(2);
        var other = await OtherPlayer.Join(player);
        await other.Get(new AcceptInvitationQuery(code));
        return other;
    }
}

/*
 * Follows a scouted card that is given away as a link, from the sender's pull to the friend's
 * claim and the sender's news of it. A gift is made in one of two ways: Give plays it on the
 * sender's screen and cuts the id out of the text to share, while GiftOfAFriend has a second
 * player make it by requests alone. The id is then opened through OpenLink or redeemed by the
 * friend. Getting to the scout, waiting for the deck and counting cards rest on the helpers in the
 * class's other half.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public partial class ScoutJourneys
{
    /// <summary>
    /// Serves both to build a link from an id and, by its length, to cut the id out of a shared
    /// link.
    /// </summary>
    const string GiftLink = "tessaroll://talent-scout/";

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_gift_goes_by_link_to_a_friend_and_the_sender_hears_of_it(string language)
    {
        await using var player = await AtTheScout(language: language, name: $"ScoutGift-{language}");
        using var friend = await OtherPlayer.Join(player);
        await player.Press("GiftList");
        await player.See(Terms.Get("TalentScout/TalentScout_GiftList/Empty"));
        player.Picture("none");
        await player.Keys(Key.Escape);
        var gift = await Give(player);
        player.Picture("sent");
        await player.Press("CloseNote");
        await Ready(player);
        // The given card has left the deck, so the second of five is now on show.
        Assert.True(player.Sees(Count(2, 5)));
        Assert.Equal(10, player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.TALENT_TOKENS));

        await player.Press("GiftList");
        await player.Press("ShareAgain");
        await player.See($"gift?_p={gift}");
        await player.Press(Terms.Get("Common/Copy"));
        // Copying the text counts as sharing and blocks the button for a while; the next wait
        // allows it 12 seconds to come back.
        await player.Until(() => !Scout(player).SentGifts[0].CanShareAgain, "have shared");
        await player.Until(() => player.CanPress("ShareAgain"), "share once more", seconds: 12);
        player.Picture("waiting");
        // The sender opens his own link. The server refuses, and that error has to be announced
        // beforehand as expected.
        player.ExpectError("Sender cannot claim the gift");
        player.OpenLink(GiftLink + gift);
        await player.See(Terms.Get("TalentScout/TalentScout_Error_Gift_Self_Body"));
        await player.Keys(Key.Escape, Key.Escape);
        await player.SeeHome();

        await friend.Get(new RedeemTalentScoutGiftQuery(gift));
        // The list of sent gifts can't be fetched for 61 seconds after the friend's claim, so the
        // news has to survive failed requests and arrive once the line is back.
        using (player.Line.Cut("userSentGifts")) await player.Rest(61);
        await player.See(Terms.Get("TalentScout/TalentScout_GiftList/Toast_Claimed"), seconds: 70);
        await player.Pass(0.3);
        player.Picture("toast");
        Assert.True(player.Sees(friend.Stored.Name) && player.Sees("+25"));
        await player.While(player.Go(EGameState.TalentScout));
        await Ready(player);
        await player.Press("GiftList");
        await player.See(friend.Stored.Name);
        await player.Pass(3);
        player.Picture("arrived");
        // Of the 75 points, 25 are those the toast announced for the claim; the other 50 were
        // there from giving the card.
        Assert.Equal(75, Scout(player).RewardTracksPoints);
    }

    [AvaloniaFact]
    public async Task Who_is_at_the_scout_as_his_gift_arrives_sees_its_points_on_the_track()
    {
        await using var player = await AtTheScout();
        using var friend = await OtherPlayer.Join(player);
        var gift = await Give(player);
        await player.Press("CloseNote");
        await Ready(player);
        await friend.Get(new RedeemTalentScoutGiftQuery(gift));
        await player.See(Terms.Get("TalentScout/TalentScout_GiftList/Toast_Claimed"), seconds: 70);
        Assert.Equal("75", (await player.Find<ScoutTrackPanel>()).FindControl<TextBlock>("Points")!.Text);
    }

    [AvaloniaTheory]
    [InlineData("before the sign-in")]
    [InlineData("at home")]
    [InlineData("in a match")]
    public async Task A_link_brings_its_card_once(string when)
    {
        await using var player = Journey.Start(name: $"ScoutLink {when}");
        await player.Until(() => player.CanPress("PlayAsGuest"), "be asked to sign in");
        var (gift, sender) = await GiftOfAFriend(player);
        // Marks the introduction as seen, so that the story pages don't stand between the link and
        // its card.
        KnowTheScout(player);
        if (when == "before the sign-in")
        {
            player.OpenLink(GiftLink + gift);
            foreach (var button in new[] { "PlayAsGuest", "AsGuest", "LetsPlay" }) await player.Press(button);
        }
        else
        {
            await player.SignIn();
            if (when == "in a match")
            {
                await player.StartMatch();
                await player.Reach(EGameState.FirstHalf);
            }
            player.OpenLink(GiftLink + gift);
            if (when == "in a match")
            {
                // A link opened during a match must wait: its card is looked for after the match
                // is over and the main menu is back.
                await player.FinishMatch();
                await player.While(player.Go(EGameState.MainMenu));
            }
        }
        await player.See("A gift from");
        await player.Pass(3);
        player.Picture();
        Assert.True(player.Sees(sender));
        // Counted while the gift is on display. The comparison at the end thus shows that neither
        // confirming it nor opening the link again adds a card, in the store or in the game.
        var cards = player.Stored.Cards.Count;
        await player.Keys(Key.Enter);
        await Ready(player);

        player.ExpectError("already claimed");
        player.OpenLink(GiftLink + gift);
        await player.See("Already opened");
        await player.Press("CloseNote");
        await Ready(player);
        Assert.Equal((cards, cards), (player.Stored.Cards.Count, player.Get<PlayerManager>().UserFootballers.Count));
    }

    [AvaloniaFact]
    public async Task A_gifts_sender_gets_his_face_also_when_it_comes_after_the_card()
    {
        await using var player = await AtTheScout();
        var (gift, sender) = await GiftOfAFriend(player);
        var stranger = player.Get<PlayerManager>().DefaultProfilePicture;
        // Holds back the picture until the block ends, so the card with the sender's name is up
        // first and the default face has to be replaced later.
        using (player.Line.Hold("avatars/"))
        {
            player.OpenLink(GiftLink + gift);
            await player.See(sender);
        }
        await player.Until(() => player.Seen<ProfileUI>().Single().FindControl<Image>("Profile")!.Source != stranger, "see who sent it");
    }

    [AvaloniaFact]
    public async Task A_game_that_is_started_by_a_link_signs_in_by_itself_and_shows_the_gift()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-");
        string gift;
        // Both sessions use the same folder, and this one must be closed before the next starts on
        // it. What it saved lets the second session sign in without any button being pressed.
        await using (var first = Journey.Start(folder.FullName))
        {
            await first.SignIn();
            KnowTheScout(first);
            (gift, _) = await GiftOfAFriend(first);
        }
        await using (var player = Journey.Start(folder.FullName))
        {
            player.OpenLink(GiftLink + gift);
            await player.See("A gift from");
        }
        folder.Delete(recursive: true);
    }

    [AvaloniaFact]
    public async Task The_next_player_gets_his_own_deal_and_none_of_the_late_news_of_the_last()
    {
        await using var player = await AtTheScout();
        await Give(player);
        await player.Press("CloseNote");
        await player.Keys(Key.Escape);
        await player.SeeHome();
        var (card, asked) = (Scout(player).FirstFootballer!.ID, player.Line.Count("userSentGifts"));
        // Catches a request under way: the player logs out while the answer is held, and it is let
        // go after the login screen has come.
        using (player.Line.Hold("userSentGifts"))
        {
            await player.Until(() => player.Line.Count("userSentGifts") > asked, "ask for the gifts", seconds: 70);
            player.Get<Bus>().Publish(new LogOutEvent());
            await player.Reach(EGameState.Login);
        }
        // A new request was given 70 seconds to show up above, so 130 quiet seconds with the count
        // still at asked + 1 mean that asking has stopped.
        await player.Rest(130);
        Assert.Equal((false, 0, asked + 1), (Scout(player).IsInitialized, Scout(player).SentGifts.Count, player.Line.Count("userSentGifts")));

        await player.SignIn();
        await player.Until(() => Scout(player).IsInitialized, "have a deal");
        // None of the five new cards may be the one that the last player had on top.
        Assert.Equal(5, Scout(player).PendingCardDrop.Count(own => own.ID != card));
    }

    /// <returns>The gift's id, from the text to share.</returns>
    static async Task<string> Give(Journey player)
    {
        await Ready(player);
        // An upward pull of 400 gives the card away. The note about it is still open on return,
        // and the callers close it with CloseNote.
        await Pull(player, 0, -400);
        await player.See("gift?_p=");
        var link = LinkPage.FindLink(player.Read().Single(text => text.Contains("gift?_p=")))!;
        await player.Press(Terms.Get("Common/Copy"));
        await player.See(Terms.Get("TalentScout/GiftSent"));
        return link[GiftLink.Length..];
    }

    /// <summary>
    /// Makes the gift without touching the player's screen. The friend needs coins to pay for it
    /// and must fetch his deal first, since the gift names a card from that deal. The gift outlives
    /// the friend's connection, which ends on return.
    /// </summary>
    static async Task<(string Gift, string Sender)> GiftOfAFriend(Journey player)
    {
        using var friend = await OtherPlayer.Join(player);
        await friend.Change(club => club.Wallet["COINS"] = Coins);
        var deal = await friend.Get(new GetTalentScoutRecommendationQuery());
        return (await friend.Get(new GiftTalentScoutRecommendationQuery(deal.CardDrop[0].ID, CurrencyType.COINS)), friend.Stored.Name);
    }
}

using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class PickYourStarJourneys
{
    const string Offers = "pickStarCardChoices";

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_new_player_picks_a_star_thinks_again_and_comes_home(string language)
    {
        await using var player = Journey.Start(language: language, consent: true);
        player.DrawVariant("variant_b");
        var stars = await SeeStars(player);
        player.Picture("stars", large: language == "de");
        Assert.Equal(stars[1].CardName, Named(player));

        await player.Keys(Key.Left, Key.Left);
        Assert.Equal(stars[0].CardName, Named(player));
        await player.Drag(new Avalonia.Point(1100, 1200), new Avalonia.Point(300, 1200));
        await player.Drop();
        await player.Pass(1);
        await player.Press("Following");
        await player.Pass(1);
        player.Picture("last");
        await player.Keys(Key.Enter);
        await player.See(Terms.Get("LoginMenu/FreePack"));
        await player.Pass(0.5);
        player.Picture("sign-in");
        Assert.Equal((stars[2].CardName, $"{stars[2].PrimaryPitchArea}"), Chosen(player));

        await player.Keys(Key.Escape);
        Assert.Equal(stars.Select(star => (star.CardName, star.OverallRating)), (await SeeStars(player)).Select(star => (star.CardName, star.OverallRating)));
        await player.Press("Choose");
        await player.SignIn();

        Assert.Equal((stars[1].CardName, $"{stars[1].PrimaryPitchArea}"), Chosen(player));
        Assert.Equal((1, false), (player.Line.Count(Offers), player.Get<PlayerManager>().PickYouStarFeatureFlagEnabled));
        Assert.Equal(2, (await player.Records()).Count(record => record.ToString().Contains("UNKNOWN")));
    }

    [AvaloniaFact]
    public async Task After_his_star_the_guide_leads_the_player_home_and_still_shows_him_a_better_card()
    {
        await using var player = Pupil.Start(nameof(After_his_star_the_guide_leads_the_player_home_and_still_shows_him_a_better_card), wins: true);
        player.DrawVariant("variant_b");
        var pupil = new Pupil();

        await pupil.Follow(player, () => Pupil.IsDone(player));

        Assert.Contains(nameof(PickYourStarView), pupil.Lessons);
        Assert.Contains(Terms.Get("FTUE/Star_Pick"), pupil.Lessons);
        Assert.Contains(Chosen(player).Item1.Split(' ')[^1], player.Stored.ClientState);
        Assert.NotEmpty(Chosen(player).Item1);
    }

    [AvaloniaFact]
    public async Task Too_few_stars_are_not_kept_and_the_next_start_asks_again()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        await using (var first = Journey.Start(folder))
        {
            first.DrawVariant("variant_b");
            first.Line.Answer(Offers, new { data = new { cards = new { pickStarCardChoices = new { cards = new[] { new { name = "One" }, new { name = "Two" } } } } } });
            await first.Find<SignupView>(screen => screen.IsOpen);
            Assert.Equal((1, false), (first.Line.Count(Offers), first.CanPress("Back")));
        }
        await using var player = Journey.Start(folder);
        player.DrawVariant("variant_b");

        Assert.Equal(3, (await SeeStars(player)).Length);
    }

    [AvaloniaFact]
    public async Task Stars_that_never_come_dont_keep_the_player_out()
    {
        await using var player = Journey.Start();
        player.DrawVariant("variant_b");
        player.Line.Cut(Offers);

        await player.See(Terms.Get("Popups/ErrorDesc"));
        await player.Keys(Key.Enter);
        await player.Pass(2);
        await player.SignIn();
    }

    [AvaloniaFact]
    public async Task Who_has_picked_a_star_needs_not_sign_in_again_after_a_lost_connection()
    {
        await using var player = Journey.Start();
        player.DrawVariant("variant_b");
        await SeeStars(player);
        await player.Press("Choose");
        await player.SignIn();

        player.Server!.Switches.Silent = true;
        await player.See("No connection");
        player.Server.Switches.Silent = false;
        await player.Pass(2);
        await player.Press("Ok");

        await player.SeeHome();
    }

    [AvaloniaFact]
    public async Task A_variant_in_other_letters_is_none()
    {
        await using var player = Journey.Start();
        player.DrawVariant("Variant_B");

        await player.Find<SignupView>(screen => screen.IsOpen);

        Assert.Equal(0, player.Line.Count(Offers));
    }

    static async Task<CardData[]> SeeStars(Journey player)
    {
        await player.Until(() => player.CanPress("Choose"), "see the stars");
        await player.Pass(1);
        return [.. player.Seen<Card3DComponent>().Select(card => card.CardData!)];
    }

    static string? Named(Journey player) => player.Seen<TextBlock>().Single(text => text.Name == "StarName").Text;

    static (string, string) Chosen(Journey player) =>
        (player.Get<PreferenceStore>().GetText("STAR_CHOSEN_NAME"), player.Get<PreferenceStore>().GetText("STAR_CHOSEN_AREA_TYPE"));
}

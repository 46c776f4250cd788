/*
 * Checks two popups at home, the gift of gems and the presentation of the leagues, by what is seen
 * over time and what the server keeps. The league test changes the player's stored ClientState and
 * comes home again to see whether the popup is still due.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class WelcomePopupJourneys
{
    [AvaloniaFact]
    public async Task Free_gems_fly_with_their_own_sound_before_the_popup_closes_and_the_server_keeps_it()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        var store = player.Get<PlayerManager>();
        Assert.False(await player.While(store.GetFreeGemReceived()));
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.FreeGemsPopup));
        await player.See($"you have {store.GetUserUserCurrency(CurrencyType.GEMS)} gems");
        player.Picture();

        await player.Press("Claim", times: 2);
        await player.Film("flight", 0.8, pictures: 2);
        // Still open after 0.8 seconds: the gems must fly before the popup goes.
        Assert.True(player.Sees("Free gems"));
        await player.NoLongerSee("Free gems");
        await player.Pass(0.2);

        Assert.Equal("GEMS", player.Get<SoundPlayer>().GetState(AudioIds.SWITCHES.AUDIOSWITCH_CURRENCYTYPE));
        Assert.True(await player.While(store.GetFreeGemReceived()));
    }

    [AvaloniaFact]
    public async Task Free_gems_close_when_the_server_is_gone()
    {
        await using var player = Journey.Start(language: "de");
        await player.SignIn();
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.FreeGemsPopup));
        await player.Pass(0.2);
        player.Picture();
        // Silenced only once the popup is open, so it is the claim that gets no answer.
        player.Server!.Switches.Silent = true;

        await player.Press("Claim");

        await player.NoLongerSee("Gratis-Juwelen");
    }

    [AvaloniaFact]
    public async Task The_leagues_are_presented_at_home_letter_by_letter_and_only_once()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await player.SeeHome();
        await player.Change(club => club.ClientState = null);
        await player.ComeHomeAgain();
        var text = await player.Find<TextTypewriterController>();
        await player.Film("writing", 0.4, pictures: 1);
        // The clip uncovers the text bit by bit: a width strictly between nothing and the whole
        // shows that writing is under way, and no clip at all means that it is done.
        Assert.InRange(text.Clip!.Bounds.Width, 1, text.Bounds.Width - 1);
        await player.Until(() => text.Clip == null, "read the whole text", seconds: 3);
        player.Picture();

        player.Key(Key.Escape);
        await player.NoLongerSee("The leagues are open");
        await player.Pass(0.2);

        await player.ComeHomeAgain();
        // Gives the popup time to come, without which its absence would prove nothing.
        await player.Pass(3);
        Assert.False(player.Sees("The leagues are open"));

        // whom the guide has led through a season knows them
        await player.Change(club => club.ClientState = """{"ftueLastCompletedSeason":1}""");
        await player.ComeHomeAgain();
        await player.Pass(3);
        Assert.False(player.Sees("The leagues are open"));

        // who has come to a second league knows them
        await player.OpenLeague(1);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        // Clears the finished season again, so that the second league alone is left as the reason
        // for silence.
        await player.Change(club => club.ClientState = null);
        await player.ComeHomeAgain();
        await player.Pass(3);
        Assert.False(player.Sees("The leagues are open"));
    }
}

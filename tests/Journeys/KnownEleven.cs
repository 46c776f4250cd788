/*
 * Replaces a signed-in guest's cards with a fixed set and offers short steps for touching them.
 * SignInWithKnownEleven changes the stored club first and then makes the game load it again, so
 * the other helpers can find cards by the ids given here.
 */
using Velmora.Server.Content;
using Velmora.Server.Players;
using StoredPlayer = Velmora.Server.Players.Player;

namespace Velmora.Tests;

/// <summary>A guest whose cards are the same in every journey: a weak eleven with the keeper "weak", and two better keepers in reserve, "good" and "best".</summary>
static class KnownEleven
{
    public static readonly Server.Content.Footballer[] Footballers = new World(Path.Combine(AppContext.BaseDirectory, "content", "world")).Footballers;

    static readonly string[] Areas = ["GK", "LB", "CB", "CB", "RB", "LM", "CM", "RM", "LW", "ST", "RW"];

    public static async Task SignInWithKnownEleven(this Journey player, Action<StoredPlayer>? prepare = null)
    {
        await player.SignIn();
        await player.SeeHome();
        await player.Change(stored =>
        {
            // Sorted from weakest to strongest, with the id deciding ties so that each run picks
            // the same footballers. First therefore gives the weakest of an area and Last the
            // strongest.
            var free = Footballers.OrderBy(one => one.Overall).ThenBy(one => one.Id).ToList();
            stored.Cards.Clear();
            foreach (var (index, area) in Areas.Index()) Add(index == 0 ? "weak" : $"card{index}", free.First(one => one.Area == area));
            // The rosters are lined up before the next three cards exist, which is what keeps
            // those in reserve.
            foreach (var squad in stored.Squads) squad.Roster = Server.Players.Squad.Line(stored.Cards, Areas);
            // Must come before "good": Add takes the footballer out of the free ones, so the two
            // can never be the same.
            Add("best", free.Last(one => one.Area == "GK"));
            Add("good", free.Last(one => one.Area == "GK" && one.Overall < 80));
            Add("striker", free.Last(one => one.Area == "ST" && one.Overall < 80));
            prepare?.Invoke(stored);

            void Add(string id, Server.Content.Footballer footballer)
            {
                // Without this the two CB places would both get the same footballer.
                free.Remove(footballer);
                stored.Cards.Add(new() { Id = id, Footballer = footballer.Id, StaminaAt = player.Now });
            }
        });
        // The change was made in the stored club only; the game shows the new cards and wallet
        // after loading them again.
        await player.While(player.Get<PlayerManager>().Initialize(force: true));
        await player.While(player.Get<PlayerManager>().RefreshPlayerWallet());
    }

    /// <summary>
    /// Throws if the id is missing or there twice, so a wrong id fails at once.
    /// </summary>
    public static OwnedCard Card(this StoredPlayer stored, string id) => stored.Cards.Single(card => card.Id == id);

    public static async Task InspectOnPitch(this Journey player, string id)
    {
        await player.Touch(await player.Find<PitchCard>(card => card.FootballerId == id));
        await player.Find<CardInspectorView>(view => view.ViewState == EViewState.Opened);
        // he has looked at the card before he presses on
        player.Stage.Haste.Forget();
    }

    public static async Task PressFrontCard(this Journey player) => await player.Touch((await player.Find<CarouselPanel>()).FrontCard);

    public static async Task PressInList(this Journey player, string id)
    {
        await player.Pass(0.4);
        await player.Touch(await player.Find<CardCell>(cell => cell.Card.FootballerData?.FootballerId == id));
        await player.Pass(0.4);
    }

    public static Task LeaveInspector(this Journey player) => player.Until(() => !player.Get<CardInspectorService>().IsOpen, "see the inspector go");

    /// <summary>Every message of a kind from now on.</summary>
    public static List<T> Hear<T>(this Journey player)
    {
        List<T> heard = [];
        player.Get<Bus>().Subscribe<T>(heard.Add);
        return heard;
    }
}

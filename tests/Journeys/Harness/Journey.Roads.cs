using Autofac;
using Velmora.Server.Content;
using StoredPlayer = Velmora.Server.Players.Player;

namespace Velmora.Tests;

// Ways that many journeys go, and shortcuts to where they begin.
public sealed partial class Journey
{
    /// <summary>The player as the server has him.</summary>
    public StoredPlayer Stored => Server!.Players.Get(PlayerId);

    string PlayerId => Get<PlayerManager>().GetUserDetails()!.CoreId;

    /// <summary>A service of the running game.</summary>
    public T Get<T>() where T : notnull => GameStateUtils.VelmoraGameStateService!.CurrentState!.Container.Resolve<T>();

    /// <summary>Changes the player on the server. The game hears of it when it next asks.</summary>
    public Task Change(Action<StoredPlayer> change) => Server!.Players.Change(PlayerId, change);

    /// <summary>Comes home as a new guest.</summary>
    public async Task SignIn()
    {
        await Press("PlayAsGuest");
        await Press("AsGuest");
        await Press("LetsPlay");
        await Until(() => Seen<HomeScreen>().Any(home => home.IsOpen), "come home");
        // a server that isn't the journey's own welcomes as it always does
        if (Server == null && Get<RewardsService>().TryGetFtuePendingRewards(out _)) await TakePack();
    }

    /// <summary>Waits until home shows a league's squad.</summary>
    public Task<HomeLeaguePanel> SeeHome(double seconds = Patience) => SeeHome(_ => true, seconds);

    public async Task<HomeLeaguePanel> SeeHome(Func<HomeLeaguePanel, bool> which, double seconds = Patience)
    {
        await Until(() => Seen<HomeLeaguePanel>().Any(panel => panel.Squad != null && which(panel)), "see home", seconds);
        return Seen<HomeLeaguePanel>().Single();
    }

    public async Task OpenSettings()
    {
        await Press("More");
        await Press(Terms.Get("Navigation/Settings"));
    }

    /// <summary>Goes where a button of the bars or a link would lead.</summary>
    public Task Go(EGameState state) => GameStateUtils.VelmoraGameStateService!.SetStateAsync(state);

    /// <summary>Right after the start: both experiments about a new player's beginning answer this.</summary>
    public void DrawVariant(string value)
    {
        var answer = new { experiment = new { value } };
        Line.Answer("ftueLoginScreen", new { data = new { experiments = new { ftueLoginScreen = answer } } });
        Line.Answer("ftueSquadBuilder", new { data = new { experiments = new { ftueSquadBuilder = answer } } });
    }

    /// <summary>Starts the classic runner with these steps in the place of the script's.</summary>
    public Task StartClassicTutorial(string steps = "") => While(Get<FtueService>().StartFtue(FtueScript.Parse($"<FtueAsset>{steps}</FtueAsset>")));

    /// <summary>Five of the eleven have the XP for an upgrade, and the game knows.</summary>
    public async Task TrainEleven()
    {
        await Change(player => player.Cards[..5].ForEach(card => card.Xp = 450));
        await While(Get<PlayerManager>().RefreshAllPlayer());
    }

    /// <summary>Gives the player cards until he has this many: of all levels, some tired, some injured, some ready to get better.</summary>
    public async Task Own(int cards)
    {
        var footballers = new World(Path.Combine(AppContext.BaseDirectory, "content", "world")).Footballers;
        await Change(player =>
        {
            var now = Now;
            for (var i = player.Cards.Count; i < cards; i++)
                player.Cards.Add(new()
                {
                    Id = _luck.NewId(),
                    Footballer = footballers[i * 11 % footballers.Length].Id,
                    Xp = i % 6 == 0 ? 400 : 0,
                    Stamina = i % 4 == 0 ? 20 + i % 70 : 100,
                    StaminaAt = now,
                    Injury = i % 11 == 0 ? new(now.AddHours(-1), now.AddHours(5)) : null,
                });
        });
        var refresh = Get<PlayerManager>().RefreshPlayerReserve();
        await Until(() => refresh.IsCompleted, "get the new cards");
    }
}

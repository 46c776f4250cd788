using Velmora.Server;
using Velmora.Server.Players;

namespace Velmora.Tests;

/// <summary>For tests of what a player does with a card that he owns, while the game server plays along.</summary>
public abstract class OwnedCardTests : IAsyncLifetime
{
    readonly string _folder = Directory.CreateTempSubdirectory("velmora-").FullName;

    protected GameServer Server { get; private set; } = null!;
    protected Machine Machine { get; private set; } = null!;
    protected PlayerManager Player => Machine.Get<PlayerManager>();

    /// <summary>The first card of a new guest's squad.</summary>
    protected UserFootballer Footballer { get; set; } = null!;
    protected CardData Card => Footballer.CardData;

    /// <summary>The card as the server holds it.</summary>
    protected OwnedCard Owned => Server.Players.Get(Id).Cards.Single(card => card.Id == Footballer.FootballerId);

    string Id => Player.GetUserDetails()!.CoreId;

    public async ValueTask InitializeAsync()
    {
        Server = await GameServer.StartAsync(new GameServerOptions(Path.Combine(_folder, "server")));
        Machine = new Machine(Server, _folder);
    }

    public async ValueTask DisposeAsync()
    {
        GC.SuppressFinalize(this);
        Machine.Dispose();
        await Server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    protected async Task Begin(Action<Server.Players.Player, OwnedCard> prepare)
    {
        // here no frame passes, and a journey may have left animations their lengths
        JourneyApp.SetMotion(false);
        await Machine.Login.GuestButtonAction();
        await Server.Players.Change(Id, player => prepare(player, player.Cards[0]));
        await Player.Initialize(force: true);
        Footballer = Player.GetFootballerById(Server.Players.Get(Id).Cards[0].Id)!;
    }
}

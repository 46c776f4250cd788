namespace Velmora.Game.Home;

/// <summary>Something that greets the player at home. They come in the order in which they are registered.</summary>
public interface IHomeGreeting
{
    /// <summary>Asks for what it needs, while home is still loading.</summary>
    void Prepare() { }

    /// <summary>Ends when the player has seen it. False ends all that comes after it.</summary>
    Task<bool> Greet(HomeVisit visit);

    /// <summary>All have greeted the player, and something may have led him to the home at which he was already.</summary>
    Task GreetAgain(HomeVisit visit) => Task.CompletedTask;
}

/// <summary>What home asks of the features.</summary>
public interface IHomeTable
{
    /// <summary>What home and the screens after it show. Each way home asks for it anew, and doesn't wait.</summary>
    IReadOnlyList<Func<Task>> Fetches { get; }
}

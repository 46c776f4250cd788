using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Home;

/// <summary>Has home's greetings shown to the player, for as long as he stays.</summary>
public sealed class HomeGreeter(IReadOnlyList<IHomeGreeting> greetings, PlayerManager player, DynamicFtueService tutorial)
{
    /// <summary>The last whose greetings are over. An earlier one may end theirs while the next has begun.</summary>
    HomeVisit? _greeted;

    /// <summary>He is at home, and all have greeted him.</summary>
    public bool HasGreeted => _greeted is { IsOver: false };

    /// <summary>Home is on its way.</summary>
    public void Prepare()
    {
        foreach (var greeting in greetings) greeting.Prepare();
    }

    public async Task Greet(CancellationToken left)
    {
        var visit = new HomeVisit(player, tutorial, left);
        foreach (var greeting in greetings)
            if (!await greeting.Greet(visit) || visit.IsOver) return;
        _greeted = visit;
        // a failure or a link may have led him here in the middle of it
        await GreetAgain();
    }

    public async Task GreetAgain()
    {
        if (_greeted is not { IsOver: false } visit) return;
        foreach (var greeting in greetings)
            if (!visit.IsOver) await greeting.GreetAgain(visit);
    }
}

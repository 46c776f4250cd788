using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Home;

/// <summary>Has home's greetings shown to the player, for as long as he stays.</summary>
public sealed class HomeGreeter(IHomeTable home, PlayerManager player, DynamicFtueService tutorial)
{
    HomeVisit? _visit;
    bool _isDone;

    /// <summary>He is at home, and all have greeted him.</summary>
    public bool HasGreeted => _isDone && _visit is { IsOver: false };

    public async Task Greet(CancellationToken left)
    {
        (_visit, _isDone) = (new(player, tutorial, left), false);
        foreach (var greeting in home.Greetings)
            if (!await greeting.Greet(_visit) || _visit.IsOver) break;
        _isDone = true;
    }

    public async Task GreetAgain()
    {
        if (!HasGreeted || _visit is not { } visit) return;
        foreach (var greeting in home.Greetings)
            if (!visit.IsOver) await greeting.GreetAgain(visit);
    }
}

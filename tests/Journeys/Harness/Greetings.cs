using Velmora.Server;

namespace Velmora.Tests;

public static class Greetings
{
    /// <summary>Switches off all that comes between a player and what a journey is about: the guide, gifts, offers, events and their toasts.</summary>
    public static void GreetNobody(this GameServer server) => server.Greet(false);

    public static void GreetEverybody(this GameServer server) => server.Greet(true);

    static void Greet(this GameServer server, bool isOn)
    {
        var switches = server.Switches;
        switches.Tutorial = switches.WelcomePack = switches.TwoTeamOffers = switches.Drills = switches.PartnerEvent = switches.Streak = switches.Events = isOn;
    }
}

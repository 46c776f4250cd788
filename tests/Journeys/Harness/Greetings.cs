using Velmora.Server;

namespace Velmora.Tests;

public static class Greetings
{
    /// <summary>Switches off all that comes between a player and what a journey is about: gifts, offers, events and their toasts.</summary>
    public static void GreetNobody(this GameServer server)
    {
        var switches = server.Switches;
        switches.WelcomePack = switches.TwoTeamOffers = switches.Drills = switches.PartnerEvent = switches.Streak = switches.Events = false;
    }
}

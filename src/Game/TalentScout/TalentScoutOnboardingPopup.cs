using Velmora.Game.App;
using Velmora.Game.Tutorial;

namespace Velmora.Game.TalentScout;

/// <summary>What the scout puts into the pages of his story: himself, and how often he has new cards.</summary>
public static class TalentScoutOnboardingPopup
{
    static readonly Art.Footballer Usual = new("Anselmo", Woman: false, Age: 58, Country: "PT", ClubSeed: "scout");
    static readonly Art.Footballer Special = new("Imara", Woman: true, Age: 47, Country: "NG", ClubSeed: "scout-stage");

    /// <summary>During an event a colleague stands in.</summary>
    public static Art.Footballer Narrator(bool isEvent) => isEvent ? Special : Usual;

    public static string TimerText(StoryPageData page) => page.NewCardHours == 0 ? "" : "\n" + Terms.Get("TalentScout/NewCardsEvery", ("0", page.NewCardHours));
}

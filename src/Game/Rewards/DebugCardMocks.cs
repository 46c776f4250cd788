using Newtonsoft.Json;
using Velmora.Game.Backend;

namespace Velmora.Game.Rewards;

/// <summary>Cards and effects for developers who try out how a card looks.</summary>
public static class DebugCardMocks
{
    /// <summary>Five new ones with each call.</summary>
    public static List<CardData> GetCards() =>
        JsonConvert.DeserializeObject<List<CardData>>(File.ReadAllText(Path.Combine(DataFolder.Content, "configs", "DebugCards.json")))!;

    public static SkillEffect RandomSkillEffect() => new()
    {
        Target = AnyOf<SkillTarget>(),
        Value = Random.Shared.Next(-10, 11),
        IsPercentage = Random.Shared.Next(2) == 0,
        SkillMechanic = AnyOf<SkillMechanic>(),
    };

    static T AnyOf<T>() where T : struct, Enum => Random.Shared.GetItems(Enum.GetValues<T>(), 1)[0];
}

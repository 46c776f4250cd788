using Newtonsoft.Json;
using Velmora.Game.Backend;

namespace Velmora.Game.Rewards;

/// <summary>What the reward popup shows: amounts, and the cards of one pack.</summary>
public sealed class RewardData
{
    [JsonProperty("List")] readonly List<RewardDataKind> _list = [];

    [JsonIgnore]
    public IReadOnlyList<RewardDataKind> List => _list;

    public List<CardData> CardPackCards { get; set; } = [];

    /// <summary>Decides how the pack looks.</summary>
    public string? CardPackKey { get; set; }

    /// <summary>Of a match whose end the player hasn't seen, in words.</summary>
    public string? MatchResult { get; set; }

    /// <summary>An amount of 0 adds nothing.</summary>
    public void AddReward(string category, int amount)
    {
        if (amount != 0) _list.Add(new(category, amount));
    }

    public bool IsCardPack() => CardPackCards.Count > 0;

    public RewardData PackAlone()
    {
        var pack = new RewardData { CardPackCards = CardPackCards, CardPackKey = CardPackKey };
        pack.AddReward(RewardKinds.CardPack, CardPackCards.Count);
        return pack;
    }
}

/// <param name="Category">One of <see cref="RewardKinds"/>.</param>
public readonly record struct RewardDataKind(string Category, int Amount)
{
    public bool IsCardPack => Category == RewardKinds.CardPack;
}

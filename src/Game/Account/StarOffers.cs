using Velmora.Game.Backend;

namespace Velmora.Game.Account;

/// <summary>The three stars of which a new player picks one. They are fetched once, and stay the same on this machine.</summary>
public sealed class StarOffers(QueryManager queries, PreferenceStore preferences)
{
    static readonly string[] Keys = ["CHOICE_ONE", "CHOICE_TWO", "CHOICE_THREE"];

    /// <summary>All three, or none.</summary>
    public async Task<TalentScoutCardData[]?> Get()
    {
        if (Complete(Keys.Select(preferences.Read<TalentScoutCardData>)) is { } saved) return saved;
        if (Complete((await queries.Send(new GetYourStarQuery())).Data ?? []) is not { } offered) return null;
        foreach (var (key, star) in Keys.Zip(offered)) preferences.Write(key, star);
        return offered;
    }

    static TalentScoutCardData[]? Complete(IEnumerable<TalentScoutCardData?> offers) =>
        offers.Take(Keys.Length).OfType<TalentScoutCardData>().ToArray() is var stars && stars.Length == Keys.Length ? stars : null;
}

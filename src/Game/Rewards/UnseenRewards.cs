using Newtonsoft.Json;
using Velmora.Game.Backend;

namespace Velmora.Game.Rewards;

/// <summary>What is the player's already and was not shown to him yet. It is kept on this machine, so that he sees it although the game was closed.</summary>
public sealed class UnseenRewards
{
    const string Key = "unseen_rewards";

    readonly PreferenceStore _preferences;

    public UnseenRewards(PreferenceStore preferences)
    {
        _preferences = preferences;
        preferences.Emptied += () => _all = null;
    }

    /// <summary>Where it will be shown.</summary>
    public enum Place { Home, Drills, Scout }

    List<Kept> All => _all ??= _preferences.ReadList<Kept>(Key);
    List<Kept>? _all;

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<RewardData> For(Place place) => [.. All.Where(kept => kept.Place == place).Select(kept => kept.Reward)];

    public bool Has(RewardData reward) => All.Exists(kept => IsSame(kept.Reward, reward));

    /// <summary>Does nothing for what is kept already.</summary>
    public void Keep(RewardData reward, Place place = Place.Home)
    {
        if (Has(reward)) return;
        All.Add(new(reward, place));
        Save();
    }

    /// <summary>All that will be shown there, for as few popups as can be: what came without a pack is one reward from now on.</summary>
    public IReadOnlyList<RewardData> Gather(Place place)
    {
        var amounts = For(place).Where(reward => !reward.IsCardPack()).ToList();
        if (amounts.Count > 1)
        {
            All.RemoveAll(kept => amounts.Contains(kept.Reward));
            All.AddRange(RewardUtils.Gather([.. amounts.SelectMany(reward => reward.List).Select(AsBundle)]).Select(sum => new Kept(sum, place)));
            Save();
        }
        return For(place);

        static Bundle AsBundle(RewardDataKind entry) => new() { Kind = entry.Category, Value = { Value = entry.Amount } };
    }

    /// <summary>A pack waits on until it is open; what came with it is seen at once.</summary>
    public void ForgetAmounts(RewardData reward)
    {
        if (!reward.IsCardPack() || All.FindIndex(kept => IsSame(kept.Reward, reward)) is not (>= 0 and var index)) return;
        All[index] = All[index] with { Reward = reward.PackAlone() };
        Save();
    }

    public void Forget(RewardData reward)
    {
        if (All.RemoveAll(kept => IsSame(kept.Reward, reward)) > 0) Save();
    }

    /// <summary>Who claims a pack and who shows it later make their own data of the same cards.</summary>
    static bool IsSame(RewardData one, RewardData other) => one.CardPackCards == other.CardPackCards;

    void Save() => _preferences.Write(Key, All);

    sealed record Kept([property: JsonRequired] RewardData Reward, Place Place);
}

/*
 * Fills the stored preference with damaged or incomplete JSON and then keeps a new card pack,
 * which must still come back for the home screen.
 */
namespace Velmora.Tests;

public sealed class UnseenRewardsTests : IDisposable
{
    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("velmora-");

    public void Dispose() => _folder.Delete(recursive: true);

    [Theory]
    [InlineData("3")]
    [InlineData("null")]
    [InlineData("[null]")]
    [InlineData("[{}]")]
    [InlineData("""[{"Reward":null}]""")]
    [InlineData("""{"Reward":{}}""")]
    [InlineData("""[{"Reward":{"List":null,"CardPackCards":null}}]""")]
    public void Whatever_is_stored_new_rewards_are_kept_and_seen(string stored)
    {
        var preferences = new PreferenceStore(Path.Combine(_folder.FullName, "preferences.json"));
        preferences.Set("unseen_rewards", stored);
        var (unseen, pack) = (new UnseenRewards(preferences), new RewardData { CardPackCards = [new()] });

        unseen.Keep(pack);

        // Looks for card packs alone, as entries read from the stored text may stand beside the
        // new one.
        Assert.Same(pack, Assert.Single(unseen.For(UnseenRewards.Place.Home), reward => reward.IsCardPack()));
    }
}

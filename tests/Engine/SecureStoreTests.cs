/*
 * Contrasts two stores whose file is deleted from outside: SecureStore recovers its key unless it
 * was given up, while PreferenceStore starts empty.
 */
namespace Velmora.Tests;

public sealed class SecureStoreTests : IDisposable
{
    readonly DataFolder _folder = new(Directory.CreateTempSubdirectory("velmora-").FullName);

    public void Dispose() => Directory.Delete(_folder.Path, recursive: true);

    [Theory]
    [InlineData(false, "a guest's only key")]
    [InlineData(true, "")]
    public void A_lost_file_costs_no_key_and_brings_back_none_that_was_given_up(bool hasSignedOut, string kept)
    {
        var file = _folder.File("secrets.json");
        var secrets = new SecureStore(file);
        secrets.Set("key", "a guest's only key");
        if (hasSignedOut) secrets.DeleteAll();
        File.Delete(file);

        Assert.Equal(kept, new SecureStore(file).GetText("key"));
        // Asked again through another new store, because the first recovery must not use up what
        // it drew on.
        Assert.Equal(kept, new SecureStore(file).GetText("key"));
    }

    [Fact]
    public void Settings_that_were_deleted_stay_deleted()
    {
        var file = _folder.File("preferences.json");
        // Has is asked of a new store below, so a value still in this one's memory can't answer.
        new PreferenceStore(file).Set("volume", 3);
        File.Delete(file);

        Assert.False(new PreferenceStore(file).Has("volume"));
    }
}

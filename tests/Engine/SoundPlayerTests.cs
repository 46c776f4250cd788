/*
 * Exercises SoundPlayer from posted events to the ids that play and the sound files it makes.
 * NewPlayer supplies a table of three events and a temporary folder, which players within one test
 * share, so a second player can find the files of the first. Playing starts and stops with a
 * delay, which is why tests poll through Until instead of asserting at once.
 */
using Velmora.Engine.Studio;

namespace Velmora.Tests;

public sealed class SoundPlayerTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("velmora-sounds-").FullName;

    [Fact]
    public async Task A_loop_plays_under_its_id_until_its_id_is_stopped()
    {
        using var player = NewPlayer();

        var id = player.Post("COUNT_START");

        await Until(player, playing => playing.SequenceEqual([id]));
        player.Stop(id);
        await Until(player, playing => playing.Count == 0);
    }

    [Fact]
    public async Task An_event_ends_the_sounds_of_others()
    {
        using var player = NewPlayer();
        player.Post("COUNT_START");
        var other = player.Post("FILL_START");

        // This event has no sound of its own. Its row names COUNT_START as the one to stop, so the
        // fill goes on.
        player.Post("COUNT_STOP");

        await Until(player, playing => playing.SequenceEqual([other]));
    }

    [Fact]
    public async Task A_missing_name_is_silence()
    {
        using var player = NewPlayer();

        // Even an unknown name yields an id, and stopping that id must do no harm.
        player.Stop(player.Post("NO_SUCH_EVENT"));
        player.UnloadBank("NO_SUCH_BANK");
        player.SetState("NO_SUCH_GROUP", "VALUE");

        Assert.Empty(await player.PlayingAsync());
    }

    [Fact]
    public async Task Without_a_device_everything_can_be_called_and_nothing_is_made()
    {
        using var player = NewPlayer(SoundDriver.None);

        player.Post("COUNT_START");
        player.Suspend(true);

        Assert.Empty(await player.PlayingAsync());
        Assert.Empty(Directory.GetFiles(_folder, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public async Task A_second_start_takes_the_sounds_that_the_first_one_made()
    {
        using (var first = NewPlayer())
        {
            first.Post("COUNT_START");
            // Waits for the sound to play, so that its file has been made before the player is
            // disposed.
            await Until(first, playing => playing.Count == 1);
        }
        var made = Directory.GetFiles(_folder, "count-loop.wav", SearchOption.AllDirectories).Single();
        var time = File.GetLastWriteTimeUtc(made);

        using var second = NewPlayer();
        second.Post("COUNT_START");

        Assert.Single(await second.PlayingAsync());
        // An unchanged time of writing shows that the second player used the file and did not
        // write it again.
        Assert.Equal(time, File.GetLastWriteTimeUtc(made));
    }

    [Theory]
    [InlineData(20)]
    [InlineData(1000)]
    public async Task A_sound_whose_file_is_cut_short_is_made_again(int left)
    {
        using (var first = NewPlayer())
        {
            first.Post("COUNT_START");
            await Until(first, playing => playing.Count == 1);
        }
        var made = Directory.GetFiles(_folder, "count-loop.wav", SearchOption.AllDirectories).Single();
        var whole = File.ReadAllBytes(made);
        // With 20 bytes even the header of a WAV file is incomplete. With 1000 a plain header of
        // 44 bytes fits, but samples are missing, so a look at the header alone would not reveal
        // the damage.
        File.WriteAllBytes(made, whole[..left]);

        using var second = NewPlayer();
        second.Post("COUNT_START");

        await Until(second, playing => playing.Count == 1);
        Assert.Equal(whole.Length, new FileInfo(made).Length);
    }

    /// <summary>On a busy machine a player that has ended may still be writing its last sound.</summary>
    public void Dispose()
    {
        // Ends once the folder is gone. A failed deletion is tried again after 100 ms, up to 49
        // times or about five seconds, and the fiftieth failure leaves the filter and fails the
        // test.
        for (var tries = 1; Directory.Exists(_folder); tries++)
        {
            try
            {
                Directory.Delete(_folder, recursive: true);
            }
            catch (IOException) when (tries < 50)
            {
                Thread.Sleep(100);
            }
        }
    }

    /// <summary>
    /// Tests that expect something to play need the default driver, as None neither plays nor
    /// writes files.
    /// </summary>
    SoundPlayer NewPlayer(SoundDriver driver = SoundDriver.Dummy)
    {
        SoundEvent[] events =
        [
            new("COUNT_START", SoundBook.Find("count-loop"), [], 0, [0]),
            new("COUNT_STOP", null, ["COUNT_START"], 0, [0]),
            new("FILL_START", SoundBook.Find("fill-loop"), [], 0, [0]),
        ];
        return new SoundPlayer(
            () => new SoundTables(events.ToDictionary(row => row.Name), Array.Empty<SoundControl>().ToLookup(row => row.Event), new Dictionary<string, IReadOnlyList<Family>>()),
            _folder,
            driver);
    }

    static async Task Until(SoundPlayer player, Func<IReadOnlyList<uint>, bool> condition)
    {
        // 500 rounds with pauses of 20 ms make the ten seconds that the message names, plus the
        // time the player takes to answer.
        for (var i = 0; i < 500; i++)
        {
            if (condition(await player.PlayingAsync())) return;
            await Task.Delay(20);
        }
        Assert.Fail($"After ten seconds these play: {string.Join(' ', await player.PlayingAsync())}");
    }
}

/*
 * Checks that audio settings are stored and restored, that buttons, popups and dialogs post sound
 * events, and that switches select the sound of an event. The tests run a SoundPlayer on
 * SoundDriver.None and look at what it records. Post returns a number that rises with each event,
 * so a test posts a marker event and reads from its number how many events the interface posted
 * before it. Preference files go to a temporary folder made for each test instance, which Dispose
 * deletes.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Headless;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Engine.Studio;

namespace Velmora.Tests;

public sealed class AudioServiceTests : IDisposable
{
    static readonly string[] Names =
        ["AUDIO_MASTER", "AUDIO_MUSIC", "AUDIO_SFX", "AUDIO_VOICE", "AUDIO_AMBIANCE", "AUDIO_PAN", "AUDIO_MONO", "AUDIO_BASS", "AUDIO_TREBLE"];

    readonly string _folder = Directory.CreateTempSubdirectory("velmora-audio-").FullName;
    /// <summary>
    /// Read from the content folder and not from invented test data, so an edit to the sound
    /// content can make these tests fail.
    /// </summary>
    readonly SoundTables _tables = SoundTables.Read(Path.Combine(DataFolder.Content, "sounds"));

    [Fact]
    public void The_first_start_stores_every_setting_and_the_next_one_keeps_what_the_player_chose()
    {
        var first = NewStore();
        using var silence = new SoundPlayer(() => _tables, _folder, SoundDriver.None);
        var audio = new AudioService(silence, first, new Bus());
        // The fallback -9 is no value that a setting takes here, so a setting that was not stored
        // shows up as -9 and cannot pass for a default. The expected values follow the order of
        // Names: five ones, then pan 0.5, mono 0, bass and treble 0.5.
        Assert.Equal([1, 1, 1, 1, 1, 0.5f, 0, 0.5f, 0.5f], Names.Select(name => first.GetFloat(name, -9)));

        audio.SetAudioSetting("AUDIO_MASTER", 0);
        audio.SetAudioSetting("AUDIO_NONSENSE", 0.3f);

        // A new store on the same path plays the next start. It knows only what the first store
        // wrote to the file, so the 0 must already be there.
        var second = NewStore();
        Assert.Equal(0, new AudioService(silence, second, new Bus()).GetAudioSettings("AUDIO_MASTER"));
        Assert.Equal(-1, audio.GetAudioSettings("AUDIO_NONSENSE"));
        Assert.False(second.Has("AUDIO_NONSENSE"));
    }

    [AvaloniaFact]
    public void Every_kind_of_button_has_sounds_that_exist()
    {
        Button[] buttons =
        [
            new(), new() { Classes = { "primary" } }, new() { Classes = { "price" } }, new() { Classes = { "tile" } },
            new RadioButton { Classes = { "tab" } }, new RadioButton { Classes = { "dock" } }, new ToggleButton { Classes = { "switch" } },
        ];
        var panel = new StackPanel();
        panel.Children.AddRange(buttons);
        new Window { Content = panel }.Show();

        // A button without an event name, or an event without a Play entry, makes the lookup fail,
        // and the test with it. Pressing must give the same sound for each kind of button, while
        // validating is only held to the Interface family.
        Assert.All(buttons, button =>
        {
            Assert.Equal("press", _tables.Events[AudrelButtonClickSubscriber.GetAudioEventOnPointerDown(button)!].Play!.Name);
            Assert.Equal(Family.Interface, _tables.Events[AudrelButtonClickSubscriber.GetAudioEventOnValidate(button)!].Play!.Family);
        });
    }

    [AvaloniaFact]
    public void A_click_sounds_when_pressed_and_when_done_and_a_button_that_takes_none_is_silent()
    {
        using var silence = new SoundPlayer(() => _tables, _folder, SoundDriver.None);
        var button = new Button { Width = 100, Height = 100, Classes = { "calm" } };
        var window = new Window { Content = button, Width = 100, Height = 100 };
        // The clock is never moved on, so the second click below happens at the same instant as
        // the first.
        new Haste { Clock = new HandClock() }.Attach(window);
        new AudrelButtonClickSubscriber(silence, NoHaptics()).Attach(window);
        window.Show();

        // Posts two events, one for the press and one for the finished click. They take ids 1 and
        // 2, which leaves 3 for the marker.
        Click(window);
        // ids count the events
        Assert.Equal(3u, silence.Post("AUE_BOOT_LOADED"));

        // too soon for a price
        Click(window);
        // The marker follows directly on 3, so the second click posted nothing, neither when
        // pressed nor when released.
        Assert.Equal(4u, silence.Post("AUE_BOOT_LOADED"));

        button.IsEnabled = false;
        Click(window);
        Assert.Equal(5u, silence.Post("AUE_BOOT_LOADED"));
    }

    [AvaloniaFact]
    public void Popups_and_dialogs_sound_when_they_open_and_when_they_close()
    {
        using var silence = new SoundPlayer(() => _tables, _folder, SoundDriver.None);
        var dialogs = new NativeDialog();
        var view = new UserControl { Content = new HeaderedContentControl { Classes = { "popup" } } };
        var window = new Window { Content = new Panel { Children = { view, new DialogLayer(dialogs, new(new HandClock())) } } };
        new AudrelButtonClickSubscriber(silence, NoHaptics()).Attach(window);
        window.Show();

        // An empty change must give 0, which shows that the marker and the rendered frame add no
        // events to the counts below.
        Assert.Equal(0u, SoundsOf(() => { }));
        Assert.Equal(1u, SoundsOf(() => view.Classes.Add("open")));
        Assert.Equal(1u, SoundsOf(() => view.Classes.Remove("open")));
        // The returned task is discarded: only the opening is counted, and no answer is given.
        Assert.Equal(1u, SoundsOf(() => dialogs.AskAsync("Title", "Text", "Ok")));

        // Counts the events that a change causes. With the first marker at 5 and one event after
        // it, the second marker is 7, and 7 - 5 - 1 = 1. The frame is rendered in between so that
        // queued interface work is done before the second marker.
        uint SoundsOf(Action change)
        {
            // ids count the events
            var before = silence.Post("AUE_BOOT_LOADED");
            change();
            window.CaptureRenderedFrame();
            return silence.Post("AUE_BOOT_LOADED") - before - 1;
        }
    }

    [Theory]
    [InlineData("COINS", "coin")]
    [InlineData("GEMS", "gems")]
    [InlineData("XP", "xp-tick")]
    public void A_switch_chooses_the_sound_of_an_event(string currency, string sound)
    {
        const string name = "AUE_UI_REWARD_GLOBAL_CURRENCYINTOWALLET";
        var chosen = _tables.Choose(name, new Dictionary<string, string> { ["AUDIOSWITCH_OVRTYPE"] = "MINOR", ["AUDIOSWITCH_CURRENCYTYPE"] = currency })!;

        Assert.Equal((name, sound), (chosen.Name, chosen.Play!.Name));
    }

    [Fact]
    public void The_sound_comes_back_when_a_sign_out_forgets_that_it_was_off()
    {
        var store = NewStore();
        using var sounds = new SoundPlayer(() => _tables, _folder, SoundDriver.None);
        var audio = new AudioService(sounds, store, new Bus());
        // Both ways to silence the game are in force before the wipe. DeleteAll alone must undo
        // them, and the master volume must be stored again as 1, since a key that is merely
        // missing would read as -9.
        audio.SuspendAudio(true);
        audio.SetAudioSetting("AUDIO_MASTER", 0);

        store.DeleteAll();

        Assert.Equal((1, false), (store.GetFloat("AUDIO_MASTER", -9), sounds.IsSuspended));
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    static void Click(Window window)
    {
        // Renders first so that the layout is current when the pointer comes down at (50, 50), the
        // middle of the 100 by 100 button.
        window.CaptureRenderedFrame();
        window.MouseDown(new Point(50, 50), MouseButton.Left);
        window.MouseUp(new Point(50, 50), MouseButton.Left);
    }

    PreferenceStore NewStore() => new(Path.Combine(_folder, "preferences.json"));

    HapticManager NoHaptics()
    {
        var frames = new Frames(new HandClock());
        return new(new PreferenceStore(Path.Combine(_folder, "haptics.json")), frames, new StageNudge(new GameStage(), frames));
    }
}

/*
 * Checks when HapticManager lets a pattern reach the device, and when it holds one back. The test
 * class is itself the device: NewManager passes `this`, Play notes the clip's name and sets
 * _isPlaying, and that flag stays up until Stop or a test lowers it. Managers made in one test
 * share a preference file, so a second one reads what the first has saved. Time stands still until
 * a test turns _clock, and _frames.Step then lets waiting work see the new time.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Threading;
using static Velmora.Game.App.AudrelHapticExtentions;

namespace Velmora.Tests;

public sealed class HapticManagerTests : IHapticDevice, IDisposable
{
    readonly string _file = Path.GetTempFileName();
    readonly HandClock _clock = new();
    readonly Frames _frames;
    readonly List<string> _played = [];

    bool _isPlaying;

    public HapticManagerTests() => _frames = new Frames(_clock);

    bool IHapticDevice.IsPlaying => _isPlaying;

    [Fact]
    public void Nothing_vibrates_until_the_player_turns_it_on_and_that_is_kept()
    {
        var haptics = NewManager();
        haptics.LoadHapticBank(HAPTICBANKS.HB_GLOBAL);
        haptics.PlayHaptic(HAPTICEVENTS.HAPTICINTENSITY_40);
        // The bank is loaded, so the silence can come only from the setting being off.
        Assert.Empty(_played);

        haptics.SetHapticsActive(true);

        // A second manager knows the first one only through the file, so this shows that the
        // choice was written down.
        Assert.True(NewManager().GetHapticsActive());
    }

    [Theory]
    [InlineData(HAPTICEVENTS.HAPTICINTENSITY_40, false)]
    [InlineData(HAPTICEVENTS.HAPTICS_QUICKMATCH_DRAW, true)]
    [InlineData(HAPTICEVENTS.HAPTICS_QUICKMATCH_SCORE_VICTORY, true)]
    [InlineData(HAPTICEVENTS.HAPTICS_COLLECTIONBOARD_SET_OPEN, false)]
    public void A_pattern_gives_way_to_one_that_is_as_important_and_loaded(string next, bool plays)
    {
        var haptics = NewManager();
        haptics.SetHapticsActive(true);
        haptics.LoadHapticBank(HAPTICBANKS.HB_GLOBAL);
        haptics.LoadHapticBank(HAPTICBANKS.HB_QUICKMATCH);
        haptics.PlayHaptic(HAPTICEVENTS.HAPTICS_QUICKMATCH_LOSS);

        // HAPTICINTENSITY_40 comes from the loaded HB_GLOBAL and is still refused, so a loaded
        // bank is not enough while a more important pattern plays.
        haptics.PlayHaptic(next);

        Assert.Equal(plays ? [HAPTICEVENTS.HAPTICS_QUICKMATCH_LOSS, next] : [HAPTICEVENTS.HAPTICS_QUICKMATCH_LOSS], _played);
    }

    [Fact]
    public void A_delayed_pattern_asks_for_its_bank_when_its_time_has_come()
    {
        var haptics = NewManager();
        haptics.SetHapticsActive(true);
        haptics.PlayHaptic(HAPTICEVENTS.HAPTICINTENSITY_40, delay: 0.2f);
        // Loaded after the call to PlayHaptic: a manager that looked for the bank at the call, and
        // not after the 0.2 s, would drop the pattern.
        haptics.LoadHapticBank(HAPTICBANKS.HB_GLOBAL);
        Assert.Empty(_played);

        _clock.Turn(TimeSpan.FromSeconds(0.25));
        _frames.Step();

        Assert.Single(_played);
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_animation_waits_for_a_more_important_pattern_as_long_as_it_lasts(bool lasts)
    {
        using var silence = new SoundPlayer(() => SoundTables.Read(Path.Combine(DataFolder.Content, "sounds")), Path.GetTempPath(), SoundDriver.None);
        var (haptics, animated) = (NewManager(), new Border());
        new AudrelAnimationEventsReceiver(silence, haptics, _frames).Attach(new Panel { Children = { animated } });
        haptics.SetHapticsActive(true);
        haptics.LoadHapticBank(HAPTICBANKS.HB_QUICKMATCH);
        haptics.PlayHaptic(HAPTICEVENTS.HAPTICS_QUICKMATCH_SCORE_VICTORY);

        AudrelAnimationEventsReceiver.SetHapticClip(animated, HAPTICEVENTS.HAPTICINTENSITY_80);
        Dispatcher.UIThread.RunJobs();
        _frames.Step();
        // The one entry is the victory pattern; the animation's clip waits because _isPlaying is
        // still true.
        Assert.Single(_played);

        // Taking the clip off the control ends its wait, so the count then stays at 1.
        if (!lasts) AudrelAnimationEventsReceiver.SetHapticClip(animated, null);
        _isPlaying = false;
        // Two frames, so that a clip played again on the second frame would show as a third entry.
        _frames.Step();
        _frames.Step();
        Assert.Equal(lasts ? 2 : 1, _played.Count);
    }

    void IHapticDevice.Play(HapticClip clip)
    {
        _played.Add(clip.Name);
        _isPlaying = true;
    }

    void IHapticDevice.Stop() => _isPlaying = false;

    public void Dispose() => File.Delete(_file);

    HapticManager NewManager() => new(new PreferenceStore(_file), _frames, this);
}

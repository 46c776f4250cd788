/*
 * Turns events into voices and keeps these up to date. Play looks up what an event does under the
 * present states, fades out the voices it stops, and hands its sound to the method for music,
 * loops or single sounds. These add a voice or, for music and loops, take over one that already
 * plays. Music or a loop that can't begin yet stays in the list, and each Update tries it again.
 * Update also passes on elapsed time, volume and pitch, then disposes and removes voices that are
 * over.
 */
using System.Diagnostics;
using Velmora.Engine.Studio;

namespace Velmora.Engine;

/// <summary>What sounds at this moment, and how loud. Everything here runs on the sound thread. Without an output nothing sounds.</summary>
sealed class Mixer(SoundOutput? output, SoundTables tables, SoundBanks banks) : IDisposable
{
    /// <summary>The same sound asked for twice within this many seconds is heard once.</summary>
    const double SameMoment = 0.03;

    /// <summary>Plays that follow each other within this many seconds climb through the event's pitches.</summary>
    const double Succession = 1;

    const double EndFade = 0.2;
    const double MusicFade = 1;

    readonly Stopwatch _clock = Stopwatch.StartNew();
    readonly List<Voice> _voices = [];
    readonly Dictionary<string, float> _parameters = [];
    readonly Dictionary<string, string> _states = [];
    /// <summary>
    /// By event name: when it last played, and the index of the pitch it took.
    /// </summary>
    readonly Dictionary<string, (double Time, int Step)> _successions = [];
    /// <summary>
    /// By recipe name, so that two events with the same recipe share the limit.
    /// </summary>
    readonly Dictionary<string, double> _lastPlays = [];
    double _lastUpdate;
    bool _isPaused;

    public SoundBanks Banks => banks;

    /// <summary>Milliseconds until the next update is due; -1 when nothing has to be done.</summary>
    public int NextUpdate => _isPaused || _voices.Count == 0 ? -1 : _voices.Any(voice => voice.IsFading) ? 10 : 100;

    public IReadOnlyList<uint> Playing => [.. _voices.Where(voice => !voice.IsWaiting && !voice.IsEnding).Select(voice => voice.Id)];

    double Now => _clock.Elapsed.TotalSeconds;

    public bool Knows(string eventName) => tables.Events.ContainsKey(eventName);

    public void Play(string eventName, uint id)
    {
        if (tables.Choose(eventName, _states) is not { } cause) return;
        foreach (var name in cause.Stop)
        {
            // Without its entry, the event's next play starts at the first pitch again.
            _successions.Remove(name);
            End(voice => voice.Cause.Name == name);
        }
        // The stops above also work for an event that plays nothing. No voice is added without an
        // output, which is why TryBegin can rely on one.
        if (cause.Play == null || output == null) return;
        if (cause.Play.Family == Family.Music) PlayMusic(cause, id);
        else if (cause.Play.Loops) PlayLoop(cause, id);
        else PlayOnce(cause, id);
    }

    public void SetState(string group, string value, uint id)
    {
        // Stored first, because Play chooses the event under the states, this one included.
        _states[group] = value;
        Play($"{group}={value}", id);
    }

    public void Stop(uint id) => End(voice => voice.Id == id);

    /// <summary>
    /// Heard from the next Update on, which reads the parameters afresh for each voice.
    /// </summary>
    public void Set(string parameter, float value) => _parameters[parameter] = value;

    public bool Pause(bool paused)
    {
        _isPaused = paused;
        return output == null || output.Pause(paused);
    }

    public void Update()
    {
        var elapsed = Now - _lastUpdate;
        _lastUpdate = Now;
        // A copy, because voices that are over leave the list inside the loop.
        foreach (var voice in _voices.ToArray())
        {
            if (voice.IsWaiting) TryBegin(voice);
            voice.Update(elapsed, Volume(voice.Cause.Play!.Family), Controlled(voice, control => control.Gain), Controlled(voice, control => control.Pitch));
            if (!voice.IsOver) continue;
            voice.Dispose();
            _voices.Remove(voice);
        }
    }

    public void Dispose()
    {
        foreach (var voice in _voices) voice.Dispose();
        output?.Dispose();
    }

    void PlayMusic(SoundEvent cause, uint id)
    {
        // Music is compared by recipe, so it plays on when a different event asks for the same
        // piece; loops are compared by the whole event.
        if (TryGoOn(voice => voice.Cause.Play == cause.Play, cause, id)) return;
        // Listed before the new music joins, which must not fade itself out. With no other music
        // there is nothing to blend with, and it starts without a fade.
        var others = _voices.Where(voice => voice.Cause.Play!.Family == Family.Music).ToList();
        others.ForEach(voice => voice.FadeOut(MusicFade));
        var music = Add(cause, id);
        if (others.Count > 0) music.FadeIn(MusicFade);
    }

    void PlayLoop(SoundEvent cause, uint id)
    {
        if (!TryGoOn(voice => voice.Cause == cause, cause, id)) Add(cause, id);
    }

    void PlayOnce(SoundEvent cause, uint id)
    {
        var name = cause.Play!.Name;
        // A dropped request doesn't renew the time: of requests at 5.00, 5.02 and 5.04 seconds,
        // the first and third are played. During a pause single sounds are dropped, not kept for
        // later.
        if (_isPaused || Now - _lastPlays.GetValueOrDefault(name, double.MinValue) < SameMoment) return;
        _lastPlays[name] = Now;
        var voice = Add(cause, id);
        // a short sound that comes late is worse than none
        if (voice.IsWaiting) _voices.Remove(voice);
    }

    /// <summary>What is asked for and already plays isn't started again: it now belongs to whoever asked last.</summary>
    bool TryGoOn(Func<Voice, bool> isSame, SoundEvent cause, uint id)
    {
        // A voice that is ending can't be taken over; a new one is added beside it. After a
        // takeover, stops and controls go by the new event's name.
        if (_voices.FirstOrDefault(voice => !voice.IsEnding && isSame(voice)) is not { } present) return false;
        (present.Cause, present.Id) = (cause, id);
        return true;
    }

    Voice Add(SoundEvent cause, uint id)
    {
        var voice = new Voice(cause, id, NextPitch(cause));
        TryBegin(voice);
        _voices.Add(voice);
        return voice;
    }

    void TryBegin(Voice voice)
    {
        if (banks.Open(voice.Cause.Play!) is not { } samples) return;
        // Begin takes the samples over; without a stream no voice holds them, so they are disposed
        // here and opened again at the next try.
        if (output!.NewStream() is { } stream) voice.Begin(samples, stream);
        else samples.Dispose();
    }

    double NextPitch(SoundEvent cause)
    {
        // With pitches 0, 2 and 4, plays at 0, 0.5, 1.2 and 2 seconds get 0, 2, 4 and 4: the last
        // one repeats until a gap of a second or more. An unknown event counts as played endlessly
        // long ago and starts at the first.
        var (time, step) = _successions.GetValueOrDefault(cause.Name, (double.MinValue, -1));
        step = Now - time < Succession ? Math.Min(step + 1, cause.Pitch.Count - 1) : 0;
        _successions[cause.Name] = (Now, step);
        return cause.Pitch[step];
    }

    void End(Func<Voice, bool> which)
    {
        foreach (var voice in _voices.Where(which)) voice.FadeOut(EndFade);
    }

    double Volume(Family family) => Level("AUDIOPARAM_FADER_MASTER") * family switch
    {
        Family.Music => Level("AUDIOPARAM_FADER_MUSIC"),
        Family.Crowd => Level("AUDIOPARAM_FADER_ENVIRONMENT"),
        _ => Level("AUDIOPARAM_FADER_SFX"),
    };

    /// <summary>
    /// A fader that was never set counts as 1, but a control's parameter below counts as 0.
    /// </summary>
    double Level(string fader) => _parameters.GetValueOrDefault(fader, 1);

    /// <summary>
    /// Each control adds its effect in proportion to its parameter, up to Full: with a gain of -6
    /// and a Full of 10, a parameter of 5 adds -3, and one of 20 adds -6.
    /// </summary>
    double Controlled(Voice voice, Func<SoundControl, double> effect) =>
        tables.Controls[voice.Cause.Name].Sum(control => effect(control) * Math.Clamp(_parameters.GetValueOrDefault(control.Parameter) / control.Full, 0, 1));
}

using Avalonia.Controls;

namespace Velmora.Engine;

/// <summary>
/// Moves a control between its looks. The looks are styles: a parameter is a style class that stays, a clip is one that is on for a while.
/// Every clip ends, and its task with it: after its length, when skipped, and as soon as the control is hidden or destroyed.
/// </summary>
public sealed class Animator(Control control, Frames frames)
{
    readonly Dictionary<string, Play> _plays = [];

    public void Set(string name, bool isOn) => control.Classes.Set(name, isOn);

    /// <summary>Chooses one of several looks: the class is the name with the value, such as "State-2".</summary>
    public void Set(string name, int value) => Choose(name, value.ToString());

    /// <summary>Chooses one of several looks: the class is the name with the value, such as "State-Locked".</summary>
    public void Set(string name, Enum value) => Choose(name, value.ToString());

    /// <summary>
    /// Plays a clip from its start. The events are told in their order; those that a skipped or hidden clip didn't reach are told at its end.
    /// </summary>
    public async Task PlayAsync(string clip, TimeSpan length, params (TimeSpan At, Action Tell)[] events)
    {
        Stop(clip);
        var play = _plays[clip] = new Play(frames.GameTime, length, events);
        control.Classes.Add(clip);
        try
        {
            if (!Advance(play)) await frames.Until(() => Advance(play), control.LifetimeToken());
        }
        catch (OperationCanceledException) when (!control.IsAlive())
        {
        }
        finally
        {
            if (_plays.GetValueOrDefault(clip) == play) Stop(clip);
        }
    }

    /// <summary>Ends all clips in the next frame.</summary>
    public void Skip()
    {
        foreach (var play in _plays.Values) play.IsSkipped = true;
    }

    void Choose(string name, string value)
    {
        var prefix = name + "-";
        control.Classes.RemoveAll([.. control.Classes.Where(look => look.StartsWith(prefix, StringComparison.Ordinal))]);
        control.Classes.Add(prefix + value);
    }

    void Stop(string clip)
    {
        if (!_plays.Remove(clip, out var play)) return;
        play.IsSkipped = true;
        control.Classes.Remove(clip);
    }

    bool Advance(Play play)
    {
        var passed = TimeSpan.FromSeconds(frames.GameTime - play.Start);
        var isOver = play.IsSkipped || passed >= play.Length || !control.IsActiveInScene();
        while (play.Events.TryPeek(out var next) && (isOver || passed >= next.At) && control.IsAlive())
            play.Events.Dequeue().Tell();
        return isOver;
    }

    sealed class Play(double start, TimeSpan length, (TimeSpan At, Action Tell)[] events)
    {
        public double Start => start;
        public TimeSpan Length => length;
        public Queue<(TimeSpan At, Action Tell)> Events { get; } = new(events);
        public bool IsSkipped { get; set; }
    }
}

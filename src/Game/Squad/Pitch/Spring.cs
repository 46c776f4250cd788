namespace Velmora.Game.Squad;

/// <summary>A number that is pulled to its target: it takes a moment to get going, and swings a little past it.</summary>
/// <param name="precision">Nearer than this it has arrived.</param>
sealed class Spring(double value, double precision)
{
    const double LongestStep = 1.0 / 120;
    const double Damping = 0.74;

    public double Value { get; private set; } = value;

    public double Target { get; set; } = value;

    /// <summary>Units a second.</summary>
    public double Speed { get; private set; }

    public bool IsAtRest => Value == Target && Speed == 0;

    public void Jump(double value) => (Value, Speed) = (value, 0);

    /// <param name="swing">Seconds of one swing there and back; with 0 it arrives at once.</param>
    public void Step(double seconds, double swing)
    {
        var rate = 2 * Math.PI / swing;
        for (; swing > 0 && seconds > 0; seconds -= LongestStep)
        {
            var step = Math.Min(seconds, LongestStep);
            Speed += (rate * rate * (Target - Value) - 2 * Damping * rate * Speed) * step;
            Value += Speed * step;
        }
        if (swing <= 0 || Math.Abs(Target - Value) < precision && Math.Abs(Speed) < precision * rate) Jump(Target);
    }
}

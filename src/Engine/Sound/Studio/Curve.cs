namespace Velmora.Engine.Studio;

/// <summary>A value that moves in time: a pitch, a filter's edge, a loudness. A plain number is a curve that stands still.</summary>
public sealed class Curve(Func<double, double> at)
{
    /// <summary>Curves are read once in this many samples and joined by straight lines.</summary>
    internal const int Step = 16;

    public double At(double seconds) => at(seconds);

    public static implicit operator Curve(double value) => new(_ => value);

    public static Curve operator *(Curve one, Curve other) => new(time => one.At(time) * other.At(time));

    /// <summary>Moves by equal ratios, as ears hear pitch, and stays at its end.</summary>
    public static Curve Glide(double from, double to, double seconds) =>
        new(time => time >= seconds ? to : from * Math.Pow(to / from, time / seconds));

    /// <summary>Something struck or plucked: up at once, then dying away, 60 dB down after the decay.</summary>
    public static Curve Strike(double decay, double attack = 0.001) =>
        new(time => time < attack ? time / attack : Math.Exp(-6.9 * (time - attack) / decay));

    /// <summary>Something blown or bowed: in, held, out. Two swells that overlap add up to an even loudness.</summary>
    public static Curve Swell(double rise, double hold, double fall) => new(time =>
    {
        double share = time < rise ? time / rise : 1 - (time - rise - hold) / fall;
        return Math.Sin(Math.Clamp(share, 0, 1) * Math.PI / 2);
    });

    /// <summary>Sways around 1: vibrato for a pitch, tremolo for a loudness.</summary>
    public static Curve Sway(double hertz, double depth, double phase = 0) =>
        new(time => 1 + depth * Math.Sin((time * hertz + phase) * Math.Tau));

    /// <summary>Wanders at random around 1, with a new aim so many times a second.</summary>
    public static Curve Wander(Dice dice, double hertz, double depth)
    {
        double[] aims = [.. Enumerable.Range(0, 257).Select(_ => 1 + depth * dice.Between(-1, 1))];
        return new Curve(time =>
        {
            double place = time * hertz % 256;
            double share = place - Math.Floor(place);
            share = share * share * (3 - 2 * share);
            return aims[(int)place] * (1 - share) + aims[(int)place + 1] * share;
        });
    }

    /// <summary>Walks along a curve sample by sample.</summary>
    internal struct Walk(Curve curve)
    {
        double _value = curve.At(0);
        double _slope;
        int _read;
        int _left;

        public double Next()
        {
            if (_left == 0)
            {
                _read += Step;
                _left = Step;
                _slope = (curve.At(_read / (double)Wave.Rate) - _value) / Step;
            }
            _left--;
            double now = _value;
            _value += _slope;
            return now;
        }
    }
}

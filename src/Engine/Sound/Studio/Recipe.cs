namespace Velmora.Engine.Studio;

/// <summary>Sounds that belong together: they share a loudness, and the game can turn them up and down together.</summary>
public enum Family { Interface, Cards, Currency, Packs, Match, Crowd, Rewards, Collection, Results, Music }

/// <summary>How one sound is made. A name that ends in "-loop" is a seamless loop.</summary>
/// <param name="Lift">Decibels above the family's loudness, for sounds that should stand out or step back.</param>
public sealed record Recipe(string Name, Family Family, Func<Dice, Mix> Make, double Lift = 0)
{
    public bool Loops => Name.EndsWith("-loop", StringComparison.Ordinal);

    /// <summary>Another take gives the same sound with other chance in it: the next clap, another handful of coins.</summary>
    public Clip Render(int take = 0)
    {
        Mix mix = Make(new Dice($"{Name} {take}"));
        if (mix.Loops != Loops) throw new InvalidOperationException($"{Name}: a loop needs a mix with a fixed length and a name that ends in -loop.");
        return Master.Finish(mix, Loudness(Family) + Lift);
    }

    static double Loudness(Family family) => family switch
    {
        Family.Music => -27,
        Family.Interface => -25,
        Family.Crowd => -24,
        Family.Cards or Family.Currency or Family.Collection => -22,
        _ => -19,
    };
}

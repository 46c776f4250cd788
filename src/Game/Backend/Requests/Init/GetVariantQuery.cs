namespace Velmora.Game.Backend;

/// <summary>The variant of an experiment that this player sees, such as "variant_a".</summary>
public sealed class GetVariantQuery(string experiment) : BackendQuery<string>(
    $"experiments.{experiment}.experiment.value", $$"""query Experiments { experiments { {{experiment}} { experiment { key value } } } }""")
{
    public static GetVariantQuery MatchDuration => new("matchDuration");
    public static GetVariantQuery FtueLoginScreen => new("ftueLoginScreen") { _isBeforeSignIn = true };
    public static GetVariantQuery FtueSquadBuilder => new("ftueSquadBuilder") { _isBeforeSignIn = true };

    bool _isBeforeSignIn;

    /// <summary>A newcomer without an answer gets the usual beginning, and no dialog.</summary>
    public override bool IsQuiet => _isBeforeSignIn;

    public override bool NeedsPlayer => !_isBeforeSignIn;
}

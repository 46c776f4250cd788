namespace Velmora.Game.Seasons;

/// <summary>When the guide gives which advice, and in what words.</summary>
public sealed class AdvicesConfig
{
    public double StaminaLowUnderPercentage { get; init; } = 0.5;
    public double StrongCardStaminaHigherThanPercentage { get; init; } = 0.5;
    public int LackBoostedTraitsWhenUnder { get; init; } = 2;
    public int LotOfResourcesCoins { get; init; } = 1350;
    public int LotOfResourcesGems { get; init; } = 250;
    public int MinStrongerCards { get; init; } = 2;
    public int MinUpgradableCards { get; init; } = 2;
    public Dictionary<EAdvice, AdviceTexts> Texts { get; init; } = [];

    /// <summary>One of the advice's terms, by chance; an empty one when it has none.</summary>
    public AdvicesResult Tell(EAdvice advice)
    {
        var texts = Texts.GetValueOrDefault(advice);
        return new(texts?.Locs is { Count: > 0 } terms ? terms[Random.Shared.Next(terms.Count)] : "", texts?.Analytic);
    }
}

public sealed record AdviceTexts(List<string>? Locs, string? Analytic);

/// <summary>The guide has one advice for a season. Analytics know it as the second one, after a verdict that he doesn't give.</summary>
public sealed record AdvicesResult(string SecondaryAdvice, string? SecondaryAdviceAnalytic)
{
    public string? MainAdviceAnalytic => null;
}

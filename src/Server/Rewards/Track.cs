using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Rewards;

/// <summary>Rewards along a row of points. Each step that is reached waits as a bundle under the step's id.</summary>
sealed record Track(string Name, TrackStep[] Steps)
{
    /// <summary>What clients are told of a step that isn't reached yet.</summary>
    public string OpenStatus { get; init; } = "IN_PROGRESS";

    /// <summary>The steps that ask for no points. Their track's owner says when they are due.</summary>
    public IEnumerable<TrackStep> Gifts => Steps.Where(step => step.Points == 0);

    public string IdOf(TrackStep step) => step.Points == 0 ? $"{Name}/0/{step.Reward.Kind}" : $"{Name}/{step.Points}";

    public IEnumerable<TrackStep> Crossed(int before, int now) => Steps.Where(step => before < step.Points && step.Points <= now);

    /// <param name="objective">What the points count.</param>
    public object Answer(Player player, int points, string objective) => new
    {
        name = Name,
        status = "IN_PROGRESS",
        startTime = (DateTimeOffset?)null,
        expiryTime = (DateTimeOffset?)null,
        rewardBundleId = "",
        rewards = Array.Empty<object>(),
        tasks = Steps.Select(step => Task(player, step, points, objective)),
    };

    object Task(Player player, TrackStep step, int points, string objective)
    {
        var id = IdOf(step);
        var waiting = player.Bundles.Find(bundle => bundle.Kind == BundleKind.TrackTask && bundle.Source == id);
        return new
        {
            id,
            name = id,
            status = points < step.Points ? OpenStatus : waiting is null ? "CLAIMED" : "COMPLETED",
            progress = points,
            target = step.Points,
            rewardBundleId = waiting?.Id ?? "",
            objectiveType = objective,
            rewards = new[] { RewardAnswers.Promised(step.Reward.Kind, step.Reward.Value) },
        };
    }
}

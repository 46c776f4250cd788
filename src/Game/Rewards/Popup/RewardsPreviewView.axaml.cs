/*
 * Turns the rewards handed over at opening into lines and passes a press on Close back to the
 * opener. Each opening replaces both callback and lines, so one instance can be shown repeatedly.
 */
using Velmora.Game.Framework;

namespace Velmora.Game.Rewards;

/// <summary>Lists what a reward holds before it is won. Whoever opens it also closes it.</summary>
public partial class RewardsPreviewView : VelmoraBaseView<RewardsPreviewView.RewardsPreviewViewInfo>
{
    const int MostLines = 6;

    [Inject] readonly RewardsService _rewards = null!;

    Action? _onCloseRequested;

    public RewardsPreviewView() => InitializeComponent();

    /// <param name="PackName">Counts only for a pack.</param>
    public sealed record RewardData(DDRewardKind RewardKind, int Amount, string? PackName = null);

    public sealed record RewardsPreviewViewInfo(IReadOnlyList<RewardData> Rewards, Action? OnCloseRequested);

    /// <summary>
    /// The field is read at the press, so this one subscription serves whichever callback came
    /// last; with null, nothing happens.
    /// </summary>
    protected override void OnInjected() => Close.Click += (_, _) => _onCloseRequested?.Invoke();

    protected override Task OnInitializeAsync(RewardsPreviewViewInfo info, CancellationToken token)
    {
        _onCloseRequested = info.OnCloseRequested;
        Lines.Children.Clear();
        // The cut comes before the check: with one undefined kind among the first six of seven
        // rewards, five lines appear.
        foreach (var reward in info.Rewards.Take(MostLines))
        {
            if (Enum.IsDefined(reward.RewardKind)) Lines.Children.Add(CreateLine(reward));
            else TinyLog.Error($"No template for the reward kind {reward.RewardKind}");
        }
        return Task.CompletedTask;
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        await base.OnCloseAsync(isInstant, token);
        // The view may have been opened again during the await, and its new lines must stay.
        if (!IsOpen) Lines.Children.Clear();
    }

    RewardPreviewElement CreateLine(RewardData reward)
    {
        var kind = reward.RewardKind;
        // VLCOINS borrows the description of COINS, but Init still gets its own name.
        var line = new RewardPreviewElement
        {
            Classes = { "line" },
            ShowAmount = kind != DDRewardKind.CARD_PACK,
            DescriptionTerm = $"Rewards/Descriptions/{(kind == DDRewardKind.VLCOINS ? DDRewardKind.COINS : kind)}",
        };
        line.Init($"{kind}", reward.Amount, _rewards, reward.PackName);
        return line;
    }
}

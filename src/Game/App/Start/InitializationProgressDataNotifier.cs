namespace Velmora.Game.App;

/// <summary>The progress of the start has changed; the notifier holds the present values.</summary>
public readonly record struct InitializationProgressEvent(InitializationProgressDataNotifier ProgressDataNotifier);

/// <summary>Counts the steps of the game's start, each with a fraction of its own, and tells the loading screen about every change.</summary>
public sealed class InitializationProgressDataNotifier(uint totalSteps, Bus bus)
{
    public uint TotalSteps => totalSteps;

    /// <summary>Completed steps.</summary>
    public uint CurrentStepIndex { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float CurrentStepProgress { get; private set; }

    /// <summary>The whole start. Steps run side by side, so this may fall back or pass 1.</summary>
    public float GlobalProgress => IndividualStepProgress * (CurrentStepIndex + CurrentStepProgress);

    /// <summary>The share of one step in the whole.</summary>
    public float IndividualStepProgress { get; } = 1f / totalSteps;

    // told with the next change of a step
    public bool EnableLoadingTips { get; set; }
    public bool IsDownloadPhase { get; set; }
    public long BytesDownloaded { get; set; }
    public long BytesTotal { get; set; }

    public void UpdateCurrentStepProgress(float progress)
    {
        CurrentStepProgress = Math.Clamp(progress, 0, 1);
        bus.Publish(new InitializationProgressEvent(this));
    }

    public void IncrementStep()
    {
        CurrentStepProgress = 0;
        CurrentStepIndex = Math.Min(CurrentStepIndex + 1, TotalSteps);
        bus.Publish(new InitializationProgressEvent(this));
    }
}

using Avalonia.Controls;

namespace Velmora.Game.Rewards;

/// <summary>One way to open a pack: the order of what happens on the <see cref="PackStage"/>, and what a press does meanwhile.</summary>
public abstract class PackOpeningSequence : Decorator
{
    /// <summary>Pulled this far, the foil goes by itself.</summary>
    const double TornEnough = 0.9;

    [Inject] readonly Bus _bus = null!;

    TaskCompletionSource? _pause;
    bool _isClosed;

    protected PackOpeningSequence() => Child = Stage;

    /// <summary>The pack lies there and waits to be torn.</summary>
    public bool CanPull => _isClosed && IsPaused;

    /// <summary>The opening waits for the player.</summary>
    public bool IsPaused => _pause is { Task.IsCompleted: false };

    protected PackStage Stage { get; } = new();

    public void Initialize(PackOpeningVisualsEntry visuals) => Stage.ShowPack(visuals);

    /// <summary>Ends when the player has seen the cards, or when the sequence is destroyed.</summary>
    public async Task PlaySequence(RewardData rewardData, bool showCollectionIcon)
    {
        try
        {
            await Play(rewardData, showCollectionIcon);
        }
        catch (OperationCanceledException) when (!this.IsAlive())
        {
        }
    }

    /// <summary>Goes on where the opening waits, and hurries it everywhere else.</summary>
    public virtual void OnTouched()
    {
        if (!IsPaused)
        {
            Stage.Hurry();
            return;
        }
        Stage.Ask(null);
        OnResumed();
        _pause!.SetResult();
    }

    /// <param name="share">How far across the pack the pointer has been pulled.</param>
    public void OnPulled(double share)
    {
        if (!CanPull) return;
        Stage.Pull(share);
        if (share >= TornEnough) OnTouched();
    }

    protected abstract Task Play(RewardData rewardData, bool showCollectionIcon);

    /// <summary>The tutorial counts how often the player has gone on.</summary>
    protected virtual void OnResumed() => _bus.Publish(new SkipRewardAnimationEvent());

    /// <summary>The pack comes, and the player tears it open.</summary>
    protected async Task Unpack(RewardData rewardData, bool showCollectionIcon)
    {
        Stage.Fill(rewardData.CardPackCards, showCollectionIcon);
        _bus.Publish(new StartedRewardAnimationEvent());
        _isClosed = true;
        await Stage.BringPack(rewardData.CardPackKey);
        await Pause("Rewards/TearOpen");
        _isClosed = false;
        await Stage.OpenPack();
    }

    protected Task Pause(string prompt = "Common/PressToGoOn")
    {
        Stage.Ask(prompt);
        _pause = new();
        return _pause.Task.WaitAsync(this.LifetimeToken());
    }
}

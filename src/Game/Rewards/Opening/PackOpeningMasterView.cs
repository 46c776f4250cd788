namespace Velmora.Game.Rewards;

/// <summary>Opens a pack of any size: once it is torn, the cards come by themselves. Of a large one the player can skip the rest.</summary>
public sealed class PackOpeningMasterView : PackOpeningSequence
{
    const int MinCardsToSkip = 4;
    const int MinCardsToShowBeforeSkip = 2;
    const double EndDelaySeconds = 0.2;

    [Inject] readonly Frames _frames = null!;

    readonly TaskCompletionSource _skipped = new();
    bool _canSkip;

    public override void OnTouched()
    {
        if (_canSkip) _skipped.TrySetResult();
        else base.OnTouched();
    }

    protected override async Task Play(RewardData rewardData, bool showCollectionIcon)
    {
        await Unpack(rewardData, showCollectionIcon);
        await await Task.WhenAny(RevealAll(rewardData.CardPackCards.Count), _skipped.Task);
    }

    /// <summary>The tutorial opens no such pack, and has nothing to count here.</summary>
    protected override void OnResumed()
    {
    }

    async Task RevealAll(int cards)
    {
        for (var shown = 0; shown < cards && !_skipped.Task.IsCompleted; shown++)
        {
            if (shown > 0) await Stage.PutAside(shown - 1);
            _canSkip = shown >= MinCardsToShowBeforeSkip && cards >= MinCardsToSkip;
            if (_canSkip) Stage.Ask("Rewards/PressToSkip");
            await Stage.Reveal(shown);
            await Stage.Linger(shown);
        }
        await _frames.Delay(EndDelaySeconds, this.LifetimeToken());
    }
}

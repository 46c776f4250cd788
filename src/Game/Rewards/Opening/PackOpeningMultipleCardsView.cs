namespace Velmora.Game.Rewards;

/// <summary>Opens a pack card by card, and waits for the player after each.</summary>
public sealed class PackOpeningMultipleCardsView : PackOpeningSequence
{
    const int MostCheers = 5;
    const double SecondsBetweenCheers = 0.7;

    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    bool _isFirstResume = true;
    int _cheers;
    double _nextCheer;

    protected override async Task Play(RewardData rewardData, bool showCollectionIcon)
    {
        await Unpack(rewardData, showCollectionIcon);
        for (var place = 0; place < rewardData.CardPackCards.Count; place++)
        {
            if (place > 0) await Stage.PutAside(place - 1);
            await Stage.Reveal(place);
            await Pause();
        }
    }

    /// <summary>The crowd greets each card that goes to the club; the first press only tears the pack.</summary>
    protected override void OnResumed()
    {
        if (!_isFirstResume && _cheers < MostCheers && _frames.GameTime >= _nextCheer)
        {
            _sounds.Post("AUE_POE_CARDREVEAL_STOP_CROWD");
            _cheers++;
            _nextCheer = _frames.GameTime + SecondsBetweenCheers;
        }
        _isFirstResume = false;
        base.OnResumed();
    }
}

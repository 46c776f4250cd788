/*
 * Asks the server for the currency, refreshes the player's local data to show it, and then notes
 * the lesson in the player's details. The step completes only if the answer carries data and no
 * failure was reported up to the end of the refresh.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Tutorial;

/// <summary>Has the server give what the next steps spend. Without it they would lead nowhere, so a failure stops the step.</summary>
public sealed class AwardCurrencyForTutorial : BaseFtueAction
{
    /// <summary>
    /// The member's name, not its number, goes to the server, so renaming one changes the request.
    /// </summary>
    public enum FtueCurrencyType
    {
        STAMINA_REFILL = 0,
        CARD_SKILL_UPGRADE = 1,
    }

    const int STAMINA_REFILL_AMOUNT = 10;

    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly DateTimeUtil _time = null!;

    public required FtueCurrencyType FtueNeededCurrencyType { get; init; }

    protected override void StartInternal() => Run(async token =>
    {
        // Taken before the query, so that a failure reported during the award or the refresh makes
        // the two counts differ.
        var failures = _queries.ReportedFailures;
        var isGiven = (await _queries.Send(new AwardCurrencyForFtueQuery($"{FtueNeededCurrencyType}"))).Data != null;
        if (isGiven) await ShowGift();
        // A step broken off meanwhile leaves here, and neither notes the lesson nor completes or
        // fails.
        token.ThrowIfCancellationRequested();
        if (isGiven && failures == _queries.ReportedFailures)
        {
            NoteLesson();
            Complete();
        }
        else
        {
            Fail();
        }
    });

    Task ShowGift()
    {
        if (FtueNeededCurrencyType == FtueCurrencyType.CARD_SKILL_UPGRADE)
            return Task.WhenAll(_player.RefreshPlayerWallet(currencyType: CurrencyType.COINS, includeTokens: true), _player.RefreshPlayerReserve());
        _player.RefreshBoostersLocally(DataUtil.CurrencyTypeToCurrencyFilter(CurrencyType.StaminaRefill), STAMINA_REFILL_AMOUNT);
        return _player.RefreshPlayerWallet(currencyType: CurrencyType.StaminaRefill, includeTokens: true);
    }

    /// <summary>The server has noted it too, but tells of it only at a sign-in.</summary>
    void NoteLesson()
    {
        // Without details there is nothing to note, and the step still completes; a time that is
        // already set is kept.
        if (_player.GetUserDetails() is not { } details) return;
        if (FtueNeededCurrencyType == FtueCurrencyType.CARD_SKILL_UPGRADE) details.FtueCardSkillsTutorialCompletedAt ??= _time.GetServerTime();
        else details.FtueStaminaTutorialCompletedAt ??= _time.GetServerTime();
    }
}

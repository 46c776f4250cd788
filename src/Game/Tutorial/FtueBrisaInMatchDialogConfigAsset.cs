namespace Velmora.Game.Tutorial;

/// <summary>What the guide says during the tutorial's seasons.</summary>
public sealed class FtueBrisaInMatchDialogConfigAsset
{
    public List<DialogData> SeasonMatchesDialogDatas { get; init; } = [];
    public List<DialogData> PackOpeningDialogData { get; init; } = [];

    public DialogData? GetSeasonMatchesDialogData(int season, int match, int goal) =>
        SeasonMatchesDialogDatas.Find(dialog => (dialog.Season, dialog.Match, dialog.Goal) == (season, match, goal));

    public DialogData? GetPackOpeningDialogData(int season) => PackOpeningDialogData.Find(dialog => dialog.Season == season);

    /// <param name="Goal">Of both sides together. All three count from 1.</param>
    /// <param name="DialogLocalizedStringNoPYS">For a player who hasn't picked a star, if his line is another.</param>
    public sealed record DialogData(int Season, int Match, int Goal, bool IsLastOne, string DialogLocalizedString, string? DialogLocalizedStringNoPYS);
}

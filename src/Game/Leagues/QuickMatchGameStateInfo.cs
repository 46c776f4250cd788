namespace Velmora.Game.Leagues;

/// <summary>How another screen sends the player into the selected league.</summary>
public sealed record QuickMatchGameStateInfo(EQuickMatchRedirect Redirect);

public enum EQuickMatchRedirect
{
    Default = 0,
    Squad = 1,
    PlayOrResumeSeason = 2,
    PrepareSquad = 3,
}

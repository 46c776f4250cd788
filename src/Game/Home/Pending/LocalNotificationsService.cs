namespace Velmora.Game.Home;

/// <summary>Nothing reminds the player yet.</summary>
public sealed class LocalNotificationsService
{
    /// <summary>After his first free gems the player is asked whether he wants reminders.</summary>
    public void ClaimDailyReward()
    {
    }

    /// <summary>After some seasons the player is asked whether he wants reminders.</summary>
    public void NewSeasonPlayedValidation(int playedSeasons)
    {
    }
}

namespace Velmora.Game.App;

/// <summary>Asks once on each machine for a rating. A desktop has no store to ask, so a line in the log stands for the question.</summary>
public sealed class StoreRatingService(PreferenceStore preferences)
{
    const string AlreadyRated = "ALREADY_RATED";

    public void TryShowRatePopup()
    {
        if (preferences.GetInt(AlreadyRated) > 0) return;
        preferences.Set(AlreadyRated, 1);
        EngineLog.Log("The player would be asked for a rating now.");
    }
}

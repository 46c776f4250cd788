namespace Velmora.Game.Tutorial;

/// <summary>Which steps and actions the player has behind him.</summary>
public sealed class FtueMarkers(PreferenceStore preferences)
{
    public const string StarAreaKey = "STAR_CHOSEN_AREA_TYPE", StarNameKey = "STAR_CHOSEN_NAME";

    public bool IsStored(SerializableGuid guid) => preferences.GetInt($"{guid}") == 1;

    public void Store(SerializableGuid guid) => preferences.Set($"{guid}", 1);
}

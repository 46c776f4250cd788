using Velmora.Game.Backend;

namespace Velmora.Game.Tutorial;

/// <summary>Which steps and actions the player has behind him, and the star that he chose. They lie in the preferences, and go with his account.</summary>
public sealed class FtueMarkers(FtueAsset script, PreferenceStore preferences, ClientGameStateService clientState)
{
    public const string StarAreaKey = "STAR_CHOSEN_AREA_TYPE", StarNameKey = "STAR_CHOSEN_NAME";

    bool _isMirrored;

    IEnumerable<string> Keys => script.Nodes.Where(node => node.Guid != default).Select(node => $"{node.Guid}").Concat([StarAreaKey, StarNameKey]);

    public bool IsStored(SerializableGuid guid) => preferences.GetInt($"{guid}") == 1;

    /// <summary>With whatever value.</summary>
    public bool IsPresent(SerializableGuid guid) => preferences.Has($"{guid}");

    public void Store(SerializableGuid guid)
    {
        preferences.Set($"{guid}", 1);
        if (_isMirrored) Mirror();
    }

    public bool IsStar(CardData card) => card.CardName == preferences.GetText(StarNameKey);

    public void SetStar(string name, EPitchAreaType area)
    {
        preferences.Set(StarAreaKey, $"{area}");
        preferences.Set(StarNameKey, name);
        if (_isMirrored) Mirror();
    }

    /// <summary>The machine learns what the account knows, and the account what it has missed.</summary>
    public void Restore(ClientGameStateObject state)
    {
        var known = state.FtueMarkers ?? [];
        foreach (var key in Keys.Where(known.ContainsKey)) preferences.Set(key, known[key]);
        _isMirrored = true;
        if (Keys.Any(key => preferences.Has(key) && !known.ContainsKey(key))) Mirror();
    }

    public void StopMirroring() => _isMirrored = false;

    /// <summary>All of them each time: that makes up for a change that was lost.</summary>
    void Mirror()
    {
        var markers = Keys.Where(preferences.Has).ToDictionary(key => key, key => preferences.GetText(key));
        Detached.Run(() => clientState.UpdateClientGameState(state =>
        {
            foreach (var (key, value) in markers) (state.FtueMarkers ??= [])[key] = value;
        }));
    }
}

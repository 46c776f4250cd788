using Velmora.Game.Backend;

namespace Velmora.Game.PlayerStore;

/// <summary>What is switched on and unlocked for the player, and how far he is with the tutorial.</summary>
public sealed partial class PlayerManager
{
    /// <summary>In the preference store: 1 when the tutorial was finished on this machine.</summary>
    public const string FtueCompletedKey = "FtueCompleted";

    /// <summary>In the preference store. It counts seasons.</summary>
    const string PlayedSeasonsKey = "PLAYED_MATCH_COUNTER";

    public Experiments Experiments => _data.Experiments;

    /// <summary>The tutorial was not finished yet when the player signed in.</summary>
    public bool HasFtueDuringThisSession { get; private set; }

    /// <summary>The player has finished the tutorial since he signed in.</summary>
    public bool BaseFtueCompletedThisSession => _data.Visit.HasFinishedTutorial;

    /// <summary>Home announces nothing on its own while this is set.</summary>
    public bool ForceDisableNotifications { get => _data.Visit.IsLeftInPeace; set => _data.Visit.IsLeftInPeace = value; }

    /// <summary>The tutorial lets the player pick a star.</summary>
    public bool PickYouStarFeatureFlagEnabled { get; set; }

    public bool IsFeatureUnlocked(EFeature feature) => _data.Features.GetValueOrDefault(feature)?.Unlocked == true;

    /// <summary>The club level that opens it; 0 when it was open at the sign-in.</summary>
    public int GetFeatureClubLevel(EFeature feature) => _data.Features.GetValueOrDefault(feature)?.ClubLevel ?? 0;

    /// <summary>The feature is open, and the player has not been shown that yet.</summary>
    public bool ShouldPlayFeatureUnlocked(EFeature feature) => _data.Features.GetValueOrDefault(feature) is { Unlocked: true, LastUnlockedState: false };

    public void UpdateLastUnlockedState(EFeature feature)
    {
        if (_data.Features.GetValueOrDefault(feature) is { } entry) entry.LastUnlockedState = entry.Unlocked;
    }

    /// <summary>Opens the features for which the club has come far enough since.</summary>
    public void UpdateFeatureUnlock()
    {
        foreach (var (feature, entry) in _data.Features)
        {
            if (entry.Unlocked || _clubProgression.UserClubProgression?.Level < entry.ClubLevel) continue;
            entry.Unlocked = true;
            if (feature == EFeature.TALENT_SCOUT) _bus.Publish(new TalentScoutUnlocked());
        }
    }

    /// <summary>The tutorial lies behind the player, or is switched off.</summary>
    public bool GetFtueCompletionStatus() =>
        !Experiments.FtueEnabled || IsFtueCompletedHere || _data.Details?.FtueCompleted == true;

    /// <summary>This machine knows that the tutorial is finished.</summary>
    public bool IsFtueCompletedHere => _preferences.GetInt(FtueCompletedKey) == 1;

    /// <summary>It counts only when the server has confirmed it: false when it must be sent again.</summary>
    public async Task<bool> SetFtueComplete(bool isRepeated = false)
    {
        var signOut = _signOut.Token;
        if ((await _queryManager.Send(new SetFtueCompleteQuery(isRepeated))).Data == null || signOut.IsCancellationRequested) return false;
        _preferences.Set(FtueCompletedKey, 1);
        return true;
    }

    /// <summary>How many seasons were played on this machine, with this one. Those of the tutorial don't count, and give nothing.</summary>
    public int? RegisterPlayedSeason()
    {
        if (!GetFtueCompletionStatus()) return null;
        var seasons = _preferences.GetInt(PlayedSeasonsKey) + 1;
        _preferences.Set(PlayedSeasonsKey, seasons);
        return seasons;
    }

    /// <summary>The player has just finished the tutorial: he comes home in peace.</summary>
    public void SetBaseFtueCompleted() => _data.Visit.HasFinishedTutorial = _data.Visit.IsLeftInPeace = true;

    /// <summary>Announcements wait until the first visit after the tutorial's.</summary>
    public bool CanShowInAppMessaging() => GetFtueCompletionStatus() && !HasFtueDuringThisSession;

    /// <summary>A versus event may call the player away from home.</summary>
    public bool ShouldGoToDueloAfterFtue() => Experiments.DueloAfterFtueEnabled || !BaseFtueCompletedThisSession;

    public async Task<bool> GetFreeGemReceived() => (await _clientState.GetClientGameState())?.GemReceived == true;

    public void OnFreeGemReceived() => Detached.Run(() => _clientState.UpdateClientGameState(state => state.GemReceived = true));

    /// <summary>True when the player knows the leagues: by the popup that presents them, or by the guide's own seasons. While the server can't tell, he does.</summary>
    public async Task<bool> ShouldDisplayNewLeaguesPopupAsync() =>
        await _clientState.GetClientGameState() is not { NewLeaguePopupShown: false, FtueLastCompletedSeason: 0 };

    public void ONewLeagueShown() => Detached.Run(() => _clientState.UpdateClientGameState(state => state.NewLeaguePopupShown = true));

    static Dictionary<EFeature, FeatureUnlockData> ListFeatures(FeatureUnlocks answer)
    {
        Dictionary<EFeature, FeatureUnlockData> features = [];
        foreach (var locked in answer.UnlockRequirements)
        {
            var level = locked.Values.Where(value => value.Kind == "CLUB_LEVEL").Select(value => value.Value).DefaultIfEmpty().Max();
            features[locked.Feature] = new() { ClubLevel = level };
        }
        foreach (var feature in answer.UnlockedFeatures) features[feature] = new() { Unlocked = true, LastUnlockedState = true };
        return features;
    }
}

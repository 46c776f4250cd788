using System.Diagnostics.CodeAnalysis;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.PlayerStore;

/// <summary>The load at the sign-in, all requests at once, and what keeps up with the server afterwards.</summary>
public sealed partial class PlayerManager
{
    const double SecondsBetweenTries = 10;

    /// <summary>Whose the preferences are: he may have left without signing out. They once held only the tutorial's markers.</summary>
    const string OwnerKey = "FtueMarkersOwner";

    /// <summary>Loads everything, unless it is there already. Throws when the game can't be played with what came.</summary>
    public async Task Initialize(bool force = false)
    {
        if (IsInitialized && !force) return;
        IsInitialized = false;
        var signOut = _signOut.Token;
        var experiments = _queryManager.Send(new GetExperimentsQuery());
        var features = _queryManager.Send(new GetFeatureUnlockQuery());
        var traits = _queryManager.Send(new GetInitTacticalTraitsDataQuery());
        var profiles = _social.InitAsync();
        var response = (await _queryManager.Send(new GetAllUserDataQuery())).Data;
        var data = Store(response);
        data.ConditionKnownAt = _time.GetServerTime();
        signOut.ThrowIfCancellationRequested();
        var id = data.Details!.CoreId;
        if (_preferences.GetText(OwnerKey, id) != id)
        {
            _bus.Publish(new LogOutEvent(IsReplaced: true));
            signOut = _signOut.Token;
        }
        _preferences.Set(OwnerKey, id);
        // without these two the player would go on with everything switched off
        data.Experiments = (await experiments).Data ?? throw new InvalidDataException("The experiments did not come.");
        data.Features = ListFeatures((await features).Data ?? throw new InvalidDataException("The unlocked features did not come."));
        // traits that didn't come stay as they were before a lost connection
        data.TacticalTraits = (await traits).Data?.ToDictionary(trait => trait.Id) ?? _data.TacticalTraits;
        await Task.WhenAll(LoadPlayerProfile(data), LoadClubCrest(data), profiles);
        signOut.ThrowIfCancellationRequested();

        if (data.GlobalRanking?.TierId != _data.GlobalRanking?.TierId) HasSeenDivisionsView = false;
        data.Visit = _data.Visit;
        _data = data;
        _clubProgression.Initialize(response.Init.ClubLevels, response.User.UserClubProgression);
        HasFtueDuringThisSession = !GetFtueCompletionStatus();
        IsInitialized = true;
        Detached.Run(() => _headshotLoader.RetrieveBytes(data.Footballers));
        Detached.Run(() => _cacheService.TrimCache());
        Detached.Run(ValidateUserDetailsLanguage);
        _bus.Publish(new UserDetailsReceivedEvent(data.Details!));
        _bus.Publish(new CheckRetentionEvent());
    }

    /// <summary>The next <see cref="Initialize"/> loads everything anew.</summary>
    public void ResetInitialisation() => IsInitialized = false;

    /// <summary>Brings the owned cards and one squad up to date, the active one unless another is named.</summary>
    public async Task RefreshAllPlayer(string? squadId = null)
    {
        await RefreshPlayerReserve();
        await RefreshPlayerSquad(squadId);
    }

    /// <summary>For when nobody knows what the server has given or taken. The player hears of no failure.</summary>
    public Task RefreshCardsAndWallet() => Task.WhenAll(RefreshPlayerReserve(), RefreshAllWallets());

    /// <summary>After a failure nobody else would ask, and what is new would stay unknown.</summary>
    async Task AskAgain(PlayerData data)
    {
        if (data.IsOwed) return;
        data.IsOwed = true;
        await _frames.DelayUnscaled(SecondsBetweenTries);
        data.IsOwed = false;
        if (data == _data) await RefreshCardsAndWallet();
    }

    static PlayerData Store([NotNull] GetAllUserDataResponse? response)
    {
        if (response == null) throw new InvalidDataException("The player's data did not come.");
        if (response.FindMissingParts().ToList() is { Count: > 0 } missing)
            throw new InvalidDataException($"The player's data came without {string.Join(", ", missing)}.");
        var user = response.User;
        var squads = response.Squads.UserSquads;
        var data = new PlayerData
        {
            Details = user.UserDetails,
            Club = user.UserClub,
            GlobalRanking = user.UserGlobalRanking,
            Tiers = response.Init.Tiers,
            HasMatchInteractions = response.Init.MatchInteractions.Count > 0,
            Wallets = user.UserWallets,
            Boosters = user.UserBoosters.Boosters,
            DiscoveredTraits = user.DiscoveredTraits,
            ActiveSquadId = squads.FirstOrDefault()?.Id ?? "",
            DivisionSquadId = squads.FirstOrDefault()?.Id ?? "",
        };
        data.SetFootballers(response.Footballers.UserFootballers);
        data.SetSquads(squads);
        return data;
    }

    /// <summary>The language of this machine is the player's; the server may know another.</summary>
    async Task ValidateUserDetailsLanguage()
    {
        if (LocalizationUtils.ConvertToLanguageCodeLocStandards(_data.Details?.Language) != Terms.Language)
            await _queryManager.Send(new SetUserLanguageQuery(LocalizationUtils.ConvertToLanguageCodeBEStandards(Terms.Language)));
    }
}

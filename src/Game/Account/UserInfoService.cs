using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Account;

/// <summary>The player's name has changed.</summary>
public readonly record struct UsernameChangedEvent;

/// <summary>The name of the player's club has changed.</summary>
public readonly record struct UpdateClubInfoEvent;

/// <summary>Renames the player and his club. What a name may be, the server decides.</summary>
public sealed class UserInfoService(QueryManager queries, PlayerManager player, PreferenceStore preferences, Bus bus)
{
    const string UnconfirmedKey = "NAMES_UNCONFIRMED";

    /// <summary>The player has been asked for his names, and hasn't gone on to play since. It outlasts the run.</summary>
    public bool IsUnconfirmed
    {
        get => preferences.GetInt(UnconfirmedKey) == 1;
        set => preferences.Set(UnconfirmedKey, value ? 1 : 0);
    }

    /// <summary>Nothing when it is done, else the term that tells the player why not.</summary>
    public async Task<string?> SetUsernameAsync(string name)
    {
        var answer = await queries.Send(new SetUsernameQuery(name));
        if (answer.Data is not { } details) return GetErrorTerm(answer);
        player.SetUsername(details.Username);
        bus.Publish(new UsernameChangedEvent());
        return null;
    }

    /// <summary>Nothing when it is done, else the term that tells the player why not.</summary>
    public async Task<string?> SetClubNameAsync(string name)
    {
        var answer = await queries.Send(new SetClubInfoQuery(name));
        if (answer.Data is not { } club) return GetErrorTerm(answer);
        player.SetUserClub(club);
        bus.Publish(new UpdateClubInfoEvent());
        return null;
    }

    static string GetErrorTerm<T>(BackendAnswer<T> answer) => "LoginMenu/" + answer.Errors.FirstOrDefault()?.Code switch
    {
        _ when !answer.IsReached => "Unreachable",
        "offensive_username" or "offensive_clubname" => "Edit_InvalidName_Offensive",
        "username_exists" or "clubname_exists" => "Edit_InvalidName_AlreadyTaken",
        "min_length" or "max_length" => "Edit_InvalidName_IncorrectLength",
        _ => "Edit_InvalidName_OtherErrors",
    };
}

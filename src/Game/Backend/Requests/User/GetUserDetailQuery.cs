/*
 * Fetches the user's details alone, with the selection that GetAllUserDataQuery uses.
 */
namespace Velmora.Game.Backend;

public sealed class GetUserDetailQuery() : BackendQuery<UserDetails>(
    "user.userDetails", $$"""query User { user { userDetails { {{Selection.UserDetails}} } } }""");

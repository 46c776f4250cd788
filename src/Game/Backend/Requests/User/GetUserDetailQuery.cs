namespace Velmora.Game;

public sealed class GetUserDetailQuery() : BackendQuery<UserDetails>(
    "user.userDetails", $$"""query User { user { userDetails { {{Selection.UserDetails}} } } }""");

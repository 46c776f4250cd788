namespace Velmora.Game;

public sealed class GetUserClubProgressionQuery() : BackendQuery<UserClubProgression>("user.userClubProgression", """
    query Init { user { userClubProgression { supportersCount level id } } }
    """);

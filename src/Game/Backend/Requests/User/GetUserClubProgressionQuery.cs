/*
 * Fetches the club's supporters, level and id without the other user data.
 */
namespace Velmora.Game.Backend;

public sealed class GetUserClubProgressionQuery() : BackendQuery<UserClubProgression>("user.userClubProgression", """
    query Init { user { userClubProgression { supportersCount level id } } }
    """);

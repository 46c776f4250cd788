namespace Velmora.Game.Backend;

/// <summary>Renames the player's club. A refusal says why in its code.</summary>
public sealed class SetClubInfoQuery(string name) : BackendMutation<UserClub>(
    "user.updateUserClub",
    $$"""mutation User($input:UpdateUserClubInput!) { user { updateUserClub(input: $input) { {{Selection.Club}} } } }""",
    new { input = new { name } })
{
    public override bool IsQuiet => true;
}

namespace Velmora.Game.Backend;

/// <summary>Renames the player. The answer holds the name and ids alone; a refusal says why in its code.</summary>
public sealed class SetUsernameQuery(string username) : BackendMutation<UserDetails>(
    "user.setUsername",
    "mutation User($input:SetUsernameInput!) { user { setUsername(input: $input) { coreId platformId username inviteCode email profilePictureUrl } } }",
    new { input = new { username } })
{
    public override bool IsQuiet => true;
}

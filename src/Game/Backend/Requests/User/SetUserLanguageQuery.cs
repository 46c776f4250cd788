namespace Velmora.Game.Backend;

/// <summary>Tells the server the player's language, under the server's own code ("en_US").</summary>
public sealed class SetUserLanguageQuery(string language) : BackendMutation<string>(
    "user.setUserLanguage", "mutation User($input: String!) { user { setUserLanguage(input: $input) } }", new { input = language })
{
    public override bool IsQuiet => true;
}

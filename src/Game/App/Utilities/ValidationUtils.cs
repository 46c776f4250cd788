using System.Text.RegularExpressions;

namespace Velmora.Game.App;

public static partial class ValidationUtils
{
    /// <summary>5 to 32 printable characters without a blank or an accent.</summary>
    public static bool NameIsValid(string username) => NamePattern().IsMatch(username);

    [GeneratedRegex(@"^[\x21-\x7E]{5,32}\z")]
    private static partial Regex NamePattern();
}

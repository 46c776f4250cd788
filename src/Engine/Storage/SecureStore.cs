namespace Velmora.Engine;

/// <summary>Tokens and other secrets, in a file that only the player's own user can read.</summary>
public sealed class SecureStore(string file) : PreferenceStore(file, ownerOnly: true);

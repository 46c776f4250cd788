namespace Velmora.Game;

/// <summary>Signs in with what an outside sign-in service says of the player.</summary>
public sealed class GetAccessTokenRequest(string path, object proof) : PlatformRequest<AccountTokens>(path, proof);

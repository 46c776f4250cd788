/*
 * Turns a connection's name into account tokens in two steps: GetProof asks the matching
 * authenticator and wraps its proof in a request, and FetchAccessToken sends that. The device
 * maker's e-mail waits in the preferences between attempts, until one brings tokens.
 */
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Account;

/// <summary>Takes a provider's proof to the account server.</summary>
public sealed class ProviderSignIn(IPlatformAuthenticationManager providers, QueryManager queries, PreferenceStore preferences)
{
    const string FirstEmail = "APPLE_LOGIN_EMAIL";
    const string Audience = "Velmora";
    const int PictureSize = 120;

    /// <summary>Without a proof nothing is sent, and the answer is empty.</summary>
    public async Task<BackendAnswer<AccountTokens>> FetchAccessToken(string connection, bool isSilent)
    {
        // A missing provider, a player who gave up and a server out of reach all end here as null.
        // TakeFailure tells the last case apart, as it gives nothing when the provider has
        // answered.
        if (await GetProof(connection, isSilent) is not { } proof)
        {
            TinyLog.Warning($"AuthenticationManager :: {connection} :: Couldn't authenticate user!");
            return new(null, [], providers.TakeFailure());
        }
        var answer = await queries.Send(proof);
        // Deleted only once tokens have come: after a failed sending the next attempt still needs
        // the e-mail.
        if (answer.Data != null && connection == Connections.DeviceMaker) preferences.Delete(FirstEmail);
        return answer;
    }

    public void SignOut() => providers.AccountAuthenticator?.SignOut();

    /// <summary>
    /// An arm matches only if this platform has the provider too. On a desktop
    /// DeviceMakerAuthenticator is null, so "APPLE_PLATFORM" falls through to null without an
    /// error. An empty code or identity token counts as no proof.
    /// </summary>
    async Task<PlatformRequest<AccountTokens>?> GetProof(string connection, bool isSilent) => (connection, providers) switch
    {
        (Connections.Browser, { AccountAuthenticator: { } account }) =>
            await account.AuthenticateAsync(isSilent) is { } profile ? new GetAccountAccessTokenRequest(profile) : null,
        (Connections.GamesPlatform, { GamesPlatformAuthenticator: { } games }) =>
            await games.AuthenticateAsync(isSilent ? SignInInteractivity.NoPrompt : SignInInteractivity.CanPromptAlways)
            && games.RequestServerAuthCode() is { Length: > 0 } code ? new GetGamesPlatformAccessTokenRequest(code) : null,
        (Connections.DeviceMaker, { DeviceMakerAuthenticator: { } maker }) =>
            await maker.AuthenticateAsync(isSilent) is { IdentityToken.Length: > 0 } credential ? Complete(credential) : null,
        (Connections.SocialNetwork, { SocialNetworkAuthenticator: { } network }) =>
            await network.GetUserData(isSilent, PictureSize, PictureSize) is { } user ? new GetSocialNetworkAccessTokenRequest(user) : null,
        _ => null,
    };

    /// <summary>The e-mail is told only once, so it is kept until the server has taken it.</summary>
    GetDeviceMakerAccessTokenRequest Complete(DeviceMakerCredential credential)
    {
        // A later credential without an e-mail must not overwrite the stored one: the next line
        // then sends what the first attempt kept.
        if (!string.IsNullOrEmpty(credential.Email)) preferences.Set(FirstEmail, credential.Email);
        return new(credential.IdentityToken, credential.UserId, Audience, preferences.GetText(FirstEmail));
    }
}

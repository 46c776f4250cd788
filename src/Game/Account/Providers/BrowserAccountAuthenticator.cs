/*
 * Trades a browser session's token for the player's profile: the stored token when silent,
 * otherwise one from a fresh sign-in; without a token it asks the server nothing.
 */
using Velmora.Game.Backend;

namespace Velmora.Game.Account;

sealed class BrowserAccountAuthenticator(BrowserSession session) : IAccountAuthenticator
{
    public async Task<ProviderProfile?> AuthenticateAsync(bool isSilent) =>
        (isSilent ? session.Stored : await session.SignInAsync()) is { } token ? (await session.Ask(new GetProviderProfileRequest(token))).Data : null;

    public void SignOut() => session.Erase();
}

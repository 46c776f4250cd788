/*
 * Gets a server auth code with the browser session's stored token, and signs in anew only when
 * that brings none and a prompt is allowed. RequestServerAuthCode hands out what the last
 * AuthenticateAsync left in _authCode, so that call must come first.
 */
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Account;

sealed class BrowserGamesAuthenticator(BrowserSession session) : IGamesPlatformAuthenticator
{
    string? _authCode;
    bool _hasPrompted;

    public async Task<bool> AuthenticateAsync(SignInInteractivity interactivity)
    {
        // Cleared first, so that a Fetch that throws can't leave an earlier code behind.
        _authCode = null;
        _authCode = await Fetch(session.Stored);
        var mayPrompt = interactivity == SignInInteractivity.CanPromptAlways || interactivity == SignInInteractivity.CanPromptOnce && !_hasPrompted;
        if (_authCode == null && mayPrompt)
        {
            _hasPrompted = true;
            _authCode = await Fetch(await session.SignInAsync());
        }
        return _authCode != null;
    }

    public string? RequestServerAuthCode()
    {
        if (_authCode == null) TinyLog.Error("A player must be authenticated before a server auth code can be asked for.");
        return _authCode;
    }

    async Task<string?> Fetch(string? token) => token == null ? null : (await session.Ask(new GetServerAuthCodeRequest(token))).Data;
}

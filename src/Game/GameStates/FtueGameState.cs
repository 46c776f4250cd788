using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;

namespace Velmora.Game.GameStates;

/// <summary>Gets the classic tutorial ready and starts it. Its script leads on from here.</summary>
public sealed class FtueGameState : VelmoraGameState
{
    [Inject] readonly FtueService _tutorial = null!;
    [Inject] readonly FtueAsset _script = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly Bus _bus = null!;

    bool _hasMatches;

    /// <summary>An end that had to be sent again may be confirmed at any time.</summary>
    bool MayBegin => _hasMatches && !_player.GetFtueCompletionStatus();

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        _hasMatches = !_player.GetFtueCompletionStatus() && await _tutorial.FetchFtueData();
        if (!_hasMatches) return;
        await Task.WhenAll(_views.PreloadViewAsync(EViewKey.Ftue, token), _player.Initialize(force: true));
        if (MayBegin) _tutorial.SetFtueUserData();
    }

    protected override Task OnEnterAsync(CancellationToken token)
    {
        if (MayBegin) Detached.Run(() => _tutorial.StartFtue(_script));
        else BeginAsUsual();
        return Task.CompletedTask;
    }

    /// <summary>After a failure the dynamic tutorial's triggers are armed again, and take the player on.</summary>
    void BeginAsUsual()
    {
        _tutorial.SetFtueVariant(null);
        _bus.Publish(new GameStateChangeEvent(EGameState.MainMenu) { AfterError = !_player.GetFtueCompletionStatus() });
    }
}

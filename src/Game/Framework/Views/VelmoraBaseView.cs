using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>
/// Base of every screen, bar and popup. The root element of its XAML is a <c>UserControl</c>; opening and closing are looks of the theme
/// (the class <c>open</c>). A view with the class <c>still</c> comes and goes at once.
/// </summary>
public class VelmoraBaseView : UserControl
{
    CancellationTokenSource? _closing;

    public EViewKey Key { get; internal set; }

    public EViewState ViewState { get; private set; }

    /// <summary>For work that must stop when the view starts to close.</summary>
    public CancellationToken CloseCancellationToken =>
        (_closing ??= CancellationTokenSource.CreateLinkedTokenSource(this.LifetimeToken())).Token;

    public async Task OpenAsync(CancellationToken token = default)
    {
        token.ThrowIfCancellationRequested();
        ViewState = EViewState.Opening;
        await OnOpenAsync(token);
        // a close may have come meanwhile
        if (ViewState == EViewState.Opening) ViewState = EViewState.Opened;
    }

    public async Task CloseAsync(bool isInstant = false, CancellationToken token = default)
    {
        token.ThrowIfCancellationRequested();
        ViewState = EViewState.Closing;
        await OnCloseAsync(isInstant, token);
        if (ViewState == EViewState.Closing) ViewState = EViewState.Closed;
    }

    /// <summary>Plays the way in. Overrides call it where the view should begin to appear.</summary>
    protected virtual Task OnOpenAsync(CancellationToken token)
    {
        return Task.CompletedTask;
    }

    /// <summary>Plays the way out.</summary>
    protected virtual Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _closing?.Cancel();
        _closing = null;
        return Task.CompletedTask;
    }
}

/// <summary>Base of views that are shown with arguments.</summary>
public abstract class VelmoraBaseView<TArgs> : VelmoraBaseView where TArgs : class
{
    public Task InitializeAsync(TArgs args, CancellationToken token = default) =>
        token.IsCancellationRequested ? Task.FromCanceled(token) : OnInitializeAsync(args, token);

    /// <summary>Runs before the view opens, and again whenever it is shown with new arguments.</summary>
    protected abstract Task OnInitializeAsync(TArgs args, CancellationToken token);
}

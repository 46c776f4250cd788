using Avalonia.Controls;

namespace Velmora.Game.Framework;

/// <summary>
/// Base of every screen, bar and popup; the root element of its XAML is a <c>UserControl</c>. The theme says how views come and go: all have
/// the class <c>view</c>, an open one also <c>open</c>. A view with the class <c>still</c> comes and goes at once.
/// </summary>
public class VelmoraBaseView : UserControl, IInjected
{
    [Inject] readonly Frames _frames = null!;

    CancellationTokenSource? _closing;
    Task _transition = Task.CompletedTask;

    public VelmoraBaseView()
    {
        Classes.Add("view");
        // the view in front hears the keys while none of its controls has the focus
        (Focusable, IsTabStop, FocusAdorner) = (true, false, null);
    }

    public EViewKey Key { get; internal set; }

    public EViewLayer Layer { get; internal set; }

    public EViewState ViewState { get; private set; }

    public bool IsOpen => ViewState is EViewState.Opening or EViewState.Opened;

    /// <summary>Nothing is on its way here, being won or explained: the guide may speak.</summary>
    public virtual bool IsQuiet => true;

    /// <summary>For work that must stop when the view starts to close.</summary>
    public CancellationToken CloseCancellationToken =>
        (_closing ??= CancellationTokenSource.CreateLinkedTokenSource(this.LifetimeToken())).Token;

    /// <summary>Ends as soon as the view closes, whoever closes it.</summary>
    public Task Closed
    {
        get
        {
            // who waits goes on when the view has left, not in the middle of its leaving
            var closed = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            if (IsOpen) CloseCancellationToken.Register(closed.SetResult);
            else closed.SetResult();
            return closed.Task;
        }
    }

    protected Animator Animator { get; private set; } = null!;

    public async Task OpenAsync(CancellationToken token = default)
    {
        token.ThrowIfCancellationRequested();
        ViewState = EViewState.Opening;
        await OnOpenAsync(token);
        // it may have been closed meanwhile
        if (ViewState == EViewState.Opening) ViewState = EViewState.Opened;
    }

    public async Task CloseAsync(bool isInstant = false, CancellationToken token = default)
    {
        token.ThrowIfCancellationRequested();
        ViewState = EViewState.Closing;
        await OnCloseAsync(isInstant, token);
        if (ViewState == EViewState.Closing) ViewState = EViewState.Closed;
    }

    /// <summary>Lifts the view over screens and popups. Announcements, the tutorial, toasts and the loading cover stay above it.</summary>
    public void SetOverlay() => ZIndex = ViewTable.GetLayerIndex(EViewLayer.Foreground);

    /// <summary>Puts the view back on its own layer.</summary>
    public void SetScreenSpaceCamera() => ZIndex = ViewTable.GetLayerIndex(Layer);

    /// <summary>Plays the way in. Overrides call it when the view should begin to appear.</summary>
    protected virtual Task OnOpenAsync(CancellationToken token) => PlayTransition("opening", true, Durations.Move);

    /// <summary>Plays the way out.</summary>
    protected virtual Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        var transition = PlayTransition("closing", false, isInstant ? TimeSpan.Zero : Durations.Quick);
        _closing?.Cancel();
        _closing?.Dispose();
        _closing = null;
        return transition;
    }

    /// <summary>The services are there, also those of the view's parts: the place to wire buttons and to subscribe.</summary>
    protected virtual void OnInjected() { }

    void IInjected.OnInjected()
    {
        Animator = new Animator(this, _frames);
        OnInjected();
    }

    /// <summary>One that is asked for while another plays ends with that one, and is played after it.</summary>
    Task PlayTransition(string name, bool opens, TimeSpan length)
    {
        var running = _transition;
        _transition = PlayAfter(running, name, opens, Classes.Contains("still") ? TimeSpan.Zero : length);
        return running.IsCompleted ? _transition : running;
    }

    async Task PlayAfter(Task running, string name, bool opens, TimeSpan length)
    {
        await running;
        // the first layout takes a while: it must not use up the time of the movement
        if (opens) UpdateLayout();
        Animator.Set("open", opens);
        await Animator.PlayAsync(name, length);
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

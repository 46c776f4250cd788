/*
 * Puts one question with three buttons, whose first click completes _answer; TrySetResult ignores
 * later ones. SignupView waits on RetrieveLoginType, which is cancelled if the view closes
 * unanswered.
 */
using Velmora.Game.Framework;

namespace Velmora.Game.Account;

public enum LoginType
{
    Guest,
    Browser,
    Email,
}

/// <summary>Asks once more before somebody begins as a guest.</summary>
public partial class ConfirmLoginView : VelmoraBaseView
{
    readonly TaskCompletionSource<LoginType> _answer = new();

    public ConfirmLoginView()
    {
        InitializeComponent();
        AsGuest.Click += (_, _) => _answer.TrySetResult(LoginType.Guest);
        WithBrowser.Click += (_, _) => _answer.TrySetResult(LoginType.Browser);
        WithEmail.Click += (_, _) => _answer.TrySetResult(LoginType.Email);
    }

    /// <summary>Ends with the view at the latest.</summary>
    public Task<LoginType> RetrieveLoginType() => _answer.Task.WaitAsync(CloseCancellationToken);

    protected override Task OnOpenAsync(CancellationToken token)
    {
        // The opening is only begun here, not awaited, so the guest button has the focus before it
        // ends.
        var opening = base.OnOpenAsync(token);
        AsGuest.Focus();
        return opening;
    }
}

using Velmora.Game.Framework;

namespace Velmora.Game.Account;

/// <summary>Asks once more before somebody begins as a guest.</summary>
public partial class ConfirmLoginView : VelmoraBaseView
{
    readonly TaskCompletionSource<bool> _answer = new();

    public ConfirmLoginView()
    {
        InitializeComponent();
        AsGuest.Click += (_, _) => _answer.TrySetResult(true);
        WithEmail.Click += (_, _) => _answer.TrySetResult(false);
    }

    /// <summary>False when the player would rather use an e-mail. Ends with the view at the latest.</summary>
    public Task<bool> WantsToBeGuest() => _answer.Task.WaitAsync(CloseCancellationToken);

    protected override Task OnOpenAsync(CancellationToken token)
    {
        var opening = base.OnOpenAsync(token);
        AsGuest.Focus();
        return opening;
    }
}

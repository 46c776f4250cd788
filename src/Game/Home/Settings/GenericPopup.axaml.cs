/*
 * Asks a yes-or-no question and hands the result out through a task. Both buttons destroy the
 * view, and Confirm first notes the yes. OnCloseAsync then completes Answer, so whoever awaits it
 * goes on only after the close, whichever way that came about.
 */
using Avalonia.Controls.Primitives;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <summary>A question with two answers. The texts are terms.</summary>
public sealed record GenericPopupInitParam(string Title, string Description, string Confirm, float DownloadSizeMB = 0);

public partial class GenericPopup : VelmoraBaseView<GenericPopupInitParam>
{
    [Inject] readonly IViewService _views = null!;

    readonly TaskCompletionSource<bool> _answer = new();
    bool _isConfirmed;

    public GenericPopup() => InitializeComponent();

    /// <summary>Comes when the popup has closed. Whatever else closes it, it is a no.</summary>
    public Task<bool> Answer => _answer.Task;

    protected override void OnInjected()
    {
        Confirm.Click += (_, _) =>
        {
            // Has to be set before the view is destroyed, because closing reads it.
            _isConfirmed = true;
            Detached.Run(() => _views.DestroyViewAsync(this));
        };
        Cancel.Click += (_, _) => Detached.Run(() => _views.DestroyViewAsync(this));
    }

    protected override Task OnInitializeAsync(GenericPopupInitParam args, CancellationToken token)
    {
        Popup.Bind(HeaderedContentControl.HeaderProperty, Terms.Live(args.Title));
        Description.SetTerm(args.Description);
        Confirm.Bind(ContentProperty, Terms.Live(args.Confirm));
        // A size of 0, the default, hides the line. A size of 12.5 is written as 12.50, with the
        // decimal sign of the current culture.
        DownloadSize.IsVisible = args.DownloadSizeMB > 0;
        DownloadSize.SetTerm("SettingsMenu/DownloadSize", ("PARAM_VALUE", args.DownloadSizeMB.ToString("F2", Terms.Culture)));
        return Task.CompletedTask;
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        await base.OnCloseAsync(isInstant, token);
        // The Try form lets a repeated close pass without an exception; the first answer stands.
        _answer.TrySetResult(_isConfirmed);
    }
}

using System.Diagnostics.CodeAnalysis;

namespace Velmora.Game.Framework;

/// <summary>
/// Shows and removes the game's screens, bars and popups by their keys. A layer holds one view: showing another one there first closes and destroys it.
/// Operations on a view that isn't there are done at once.
/// </summary>
public interface IViewService
{
    /// <summary>Gets a view ready, so that its first show is quick.</summary>
    Task PreloadViewAsync(EViewKey key, CancellationToken token = default);

    /// <summary>Destroys the view and frees what its next show would need.</summary>
    Task UnloadViewAsync(EViewKey key, bool isInstant = false, CancellationToken token = default);

    /// <summary>Ends when the view is open. Gives none, after a line in the log, when the view can't be made.</summary>
    Task<VelmoraBaseView?> ShowViewAsync(EViewKey key, CancellationToken token = default);

    Task<TView?> ShowViewAsync<TView>(EViewKey key, CancellationToken token = default) where TView : VelmoraBaseView;

    /// <summary>As the other forms, for views that take arguments; one that is already open takes the new ones.</summary>
    Task<VelmoraBaseView<TArgs>?> ShowViewAsync<TArgs>(EViewKey key, TArgs args, CancellationToken token = default) where TArgs : class;

    /// <summary>Closes the view and keeps it for its next show.</summary>
    Task HideViewAsync(EViewKey key, bool isInstant = false, CancellationToken token = default);

    Task HideViewAsync(VelmoraBaseView view, bool isInstant = false, CancellationToken token = default);

    Task HideViewFromLayerAsync(EViewLayer layer, bool isInstant = false, CancellationToken token = default);

    /// <summary>Closes the view and destroys it.</summary>
    Task DestroyViewAsync(EViewKey key, bool isInstant = false, CancellationToken token = default);

    Task DestroyViewAsync(VelmoraBaseView view, bool isInstant = false, CancellationToken token = default);

    Task DestroyViewFromLayerAsync(EViewLayer layer, bool isInstant = false, CancellationToken token = default);

    /// <summary>
    /// Destroys whatever lies over the state screens. Only the bars, the toasts and the game's own dialog stay, which are there for the whole run.
    /// </summary>
    Task DestroySideViewsAsync(CancellationToken token = default);

    /// <summary>Ends when the view has closed. It doesn't stay when the token ends.</summary>
    async Task UntilClosed(VelmoraBaseView? view, CancellationToken token)
    {
        if (view == null) return;
        using (token.Register(() => Detached.Run(() => DestroyViewAsync(view)))) await view.Closed;
    }

    /// <summary>Fails when the view isn't there, shown or hidden.</summary>
    TView GetView<TView>(EViewKey key) where TView : VelmoraBaseView;

    bool TryGetView(EViewKey key, [NotNullWhen(true)] out VelmoraBaseView? view);

    bool TryGetView<TView>(EViewKey key, [NotNullWhen(true)] out TView? view) where TView : VelmoraBaseView;

    /// <summary>All open views are.</summary>
    bool IsQuiet { get; }

    bool IsOpen(EViewKey key) => TryGetView(key, out var view) && view.IsOpen;
}

/*
 * Shows, hides and destroys views, using the root as the record of what is there. Show and Close
 * do their work inside a turn that _turns gives for the view's layer, and look the view up only
 * when that turn runs. Show reuses a view that is still in the root, hidden or not; otherwise
 * Place clears the layer, and Create makes a new view from its template. Hiding and destroying
 * share Close and differ only in the action that it ends with. Templates that were fetched are
 * noted in _loaded until UnloadViewAsync releases them.
 */
using System.Diagnostics.CodeAnalysis;
using Avalonia.Threading;

namespace Velmora.Game.Framework;

public sealed class VelmoraViewService(ViewTable table, VelmoraViewRoot root, IAssetProvider assets, ISceneObjectInstantiator instantiator)
    : IViewService
{
    /// <summary>They are there for the whole run.</summary>
    static readonly EViewKey[] LastingViews = [EViewKey.TopBar, EViewKey.TabBar, EViewKey.Popup, EViewKey.ToastNotification, EViewKey.DailyDrillToastNotification];

    /// <summary>
    /// Keys whose template has been fetched by a preload or by Create. It decides whether
    /// UnloadViewAsync has something to release, so a path that fetches a template must add its key
    /// here.
    /// </summary>
    readonly HashSet<EViewKey> _loaded = [];
    /// <summary>
    /// Place closes the old view while Show still has the turn of the same layer, so Run must let
    /// such a nested call through; if it queued the call, both would wait for ever.
    /// </summary>
    readonly LayerTurns _turns = new();

    public bool IsQuiet => root.IsQuiet;

    /// <summary>
    /// Reports only 0 and 1, with nothing in between. A preload that fails ends the wait with its
    /// exception, and 1 is not reported.
    /// </summary>
    public async Task InitializeWithProgressAsync(IProgress<float>? progress = null, CancellationToken token = default)
    {
        progress?.Report(0);
        await Task.WhenAll([.. table.PreloadedViewKeys.Select(key => PreloadViewAsync(key, token))]);
        progress?.Report(1);
    }

    public async Task PreloadViewAsync(EViewKey key, CancellationToken token = default)
    {
        token.ThrowIfCancellationRequested();
        // The order matters: GetViewDefinition throws for an unknown key, so Contains comes first,
        // and Add comes last so that a template that didn't load isn't noted. For a key already
        // noted Add gives false, and no second control is made.
        if (!table.Contains(key) || await assets.GetAsync<Template>(table.GetViewDefinition(key).Reference) is not { } template || !_loaded.Add(key)) return;
        // the first control of its class takes a hundred times as long as the next: make one while there is nothing else to do
        await Dispatcher.UIThread.InvokeAsync(template.Create, DispatcherPriority.Background);
    }

    public async Task UnloadViewAsync(EViewKey key, bool isInstant = false, CancellationToken token = default)
    {
        // The view goes before its template is released. If closing throws, the release is skipped
        // and the key stays noted. An unknown key passes through both lines without effect.
        await DestroyViewAsync(key, isInstant, token);
        if (_loaded.Remove(key)) assets.Release(table.GetViewDefinition(key).Reference);
    }

    public Task<VelmoraBaseView?> ShowViewAsync(EViewKey key, CancellationToken token = default) => ShowViewAsync<VelmoraBaseView>(key, token);

    public Task<TView?> ShowViewAsync<TView>(EViewKey key, CancellationToken token = default) where TView : VelmoraBaseView =>
        Show<TView>(key, _ => Task.CompletedTask, token);

    /// <summary>
    /// The arguments are also handed to a view that is already there, so InitializeAsync can run
    /// more than once on the same view.
    /// </summary>
    public Task<VelmoraBaseView<TArgs>?> ShowViewAsync<TArgs>(EViewKey key, TArgs args, CancellationToken token = default) where TArgs : class =>
        Show<VelmoraBaseView<TArgs>>(key, view => view.InitializeAsync(args, token), token);

    /// <summary>
    /// An unknown key is ignored here, while showing one throws.
    /// </summary>
    public Task HideViewAsync(EViewKey key, bool isInstant = false, CancellationToken token = default) =>
        table.Contains(key) ? Close(table.GetViewDefinition(key).Layer, () => root.Find(key), Deactivate, isInstant, token) : Task.CompletedTask;

    public Task HideViewAsync(VelmoraBaseView view, bool isInstant = false, CancellationToken token = default) =>
        Close(view.Layer, () => view, Deactivate, isInstant, token);

    public Task HideViewFromLayerAsync(EViewLayer layer, bool isInstant = false, CancellationToken token = default) =>
        Close(layer, () => root.Find(layer), Deactivate, isInstant, token);

    public Task DestroyViewAsync(EViewKey key, bool isInstant = false, CancellationToken token = default) =>
        table.Contains(key) ? Close(table.GetViewDefinition(key).Layer, () => root.Find(key), SceneObject.DestroyUnseen, isInstant, token) : Task.CompletedTask;

    public Task DestroyViewAsync(VelmoraBaseView view, bool isInstant = false, CancellationToken token = default) =>
        Close(view.Layer, () => view, SceneObject.DestroyUnseen, isInstant, token);

    public Task DestroyViewFromLayerAsync(EViewLayer layer, bool isInstant = false, CancellationToken token = default) =>
        Close(layer, () => root.Find(layer), SceneObject.DestroyUnseen, isInstant, token);

    /// <summary>
    /// ToList takes a snapshot, because destroying views changes the root's children while they
    /// would still be enumerated.
    /// </summary>
    public Task DestroySideViewsAsync(CancellationToken token = default) => Task.WhenAll(
        [.. root.Views.Where(view => view.Layer != EViewLayer.Background && !LastingViews.Contains(view.Key)).ToList().Select(view => DestroyViewAsync(view, false, token))]);

    /// <summary>
    /// Finds hidden views too. It throws when there is no view or when it has another type;
    /// TryGetView answers false in both cases.
    /// </summary>
    public TView GetView<TView>(EViewKey key) where TView : VelmoraBaseView =>
        (TView)(root.Find(key) ?? throw new ArgumentException($"Cannot find the view with key {key} in the view root."));

    public bool TryGetView(EViewKey key, [NotNullWhen(true)] out VelmoraBaseView? view) => TryGetView<VelmoraBaseView>(key, out view);

    public bool TryGetView<TView>(EViewKey key, [NotNullWhen(true)] out TView? view) where TView : VelmoraBaseView =>
        (view = root.Find(key) as TView) != null;

    /// <summary>
    /// The view stays in the root and keeps its layer, so the next Show of its key finds it and
    /// needs no new one.
    /// </summary>
    static void Deactivate(VelmoraBaseView view) => view.IsVisible = false;

    async Task<TView?> Show<TView>(EViewKey key, Func<TView, Task> initialize, CancellationToken token) where TView : VelmoraBaseView
    {
        token.ThrowIfCancellationRequested();
        var definition = table.GetViewDefinition(key);
        TView? view = null;
        var opening = Task.CompletedTask;
        await _turns.Run(definition.Layer, async () =>
        {
            // A view of this key but of another type counts as missing here: Place then destroys
            // it with the rest of the layer.
            view = root.Find(key) as TView;
            if (view != null) await initialize(view);
            else view = await Place(definition, initialize, token);
            // Null means that the template didn't load or made another type. Create has logged it,
            // and the caller gets null instead of an exception.
            if (view == null) return;
            view.IsVisible = true;
            // the layer doesn't wait for the opening: it may take its time, and the view may be closed meanwhile
            if (!view.IsOpen) opening = view.OpenAsync(token);
        });
        // Awaited outside the turn, so the caller still waits for the opening and gets its
        // failure. For a view that was already open the task is complete.
        await opening;
        return view;
    }

    /// <summary>
    /// The view joins the root only after its initialization, so it isn't drawn half filled, and
    /// root.Find doesn't see it until then.
    /// </summary>
    async Task<TView?> Place<TView>(ViewDefinition definition, Func<TView, Task> initialize, CancellationToken token) where TView : VelmoraBaseView
    {
        await DestroyViewFromLayerAsync(definition.Layer, false, token);
        if (await Create<TView>(definition) is not { } view) return null;
        try
        {
            await initialize(view);
        }
        catch
        {
            // The view isn't in the root yet, so no later hide or destroy by key or layer could
            // find it.
            view.Destroy();
            throw;
        }
        root.Children.Add(view);
        return view;
    }

    async Task<TView?> Create<TView>(ViewDefinition definition) where TView : VelmoraBaseView
    {
        var key = definition.Key;
        if (await assets.GetAsync<Template>(definition.Reference) is not { } template)
        {
            TinyLog.Error($"Failed to load view with key {key}");
            return null;
        }
        // Noted before the type is checked, so the template can be released even when the view
        // made from it is refused.
        _loaded.Add(key);
        var made = instantiator.Instantiate(template);
        if (made is not TView view)
        {
            made.Destroy();
            TinyLog.Error($"The view with key {key} is not a {typeof(TView).Name}");
            return null;
        }
        // Key and layer must be set before the view joins the root, whose Find methods go by them.
        // ZIndex is the layer's place in the ordered list: Background gets 0, TopBar 6, Popup 11.
        view.Key = key;
        view.Layer = definition.Layer;
        view.ZIndex = ViewTable.GetLayerIndex(definition.Layer);
        // a change of screen doesn't go through the dark
        if (definition.Layer == EViewLayer.Background) view.Classes.Add("still");
        return view;
    }

    /// <summary>
    /// The token is checked before the turn is asked for, and after that only handed to CloseAsync.
    /// The find function runs inside the turn, so it sees what earlier turns have left.
    /// </summary>
    async Task Close(EViewLayer layer, Func<VelmoraBaseView?> find, Action<VelmoraBaseView> remove, bool isInstant, CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        await _turns.Run(layer, async () =>
        {
            if (find() is not { } view || !view.IsAlive()) return;
            try
            {
                // A view that isn't open skips the closing but is still removed; this is how a
                // hidden view gets destroyed.
                if (view.IsOpen) await view.CloseAsync(isInstant, token);
            }
            finally
            {
                // also when its closing fails: nobody could press it away any more
                remove(view);
            }
        });
    }
}

using Avalonia.Controls;

namespace Velmora.Game.Framework;

/// <summary>A screen's own pool of equal controls. They come hidden and without a parent; the screen places and shows them.</summary>
public sealed class SceneComponentPool<T> : IDisposable where T : Control
{
    readonly Func<T> _create;
    readonly Stack<T> _freeInstances = [];
    readonly List<T> _useInstances = [];

    public SceneComponentPool(Func<T> create, int defaultCapacity)
    {
        _create = create;
        for (var i = 0; i < defaultCapacity; i++) _freeInstances.Push(Instantiate());
    }

    public T Get()
    {
        var instance = _freeInstances.Count > 0 ? _freeInstances.Pop() : Instantiate();
        _useInstances.Add(instance);
        return instance;
    }

    public void Release(T instance)
    {
        if (!_useInstances.Remove(instance)) return;
        instance.IsVisible = false;
        instance.Detach();
        _freeInstances.Push(instance);
    }

    public void ReleaseAll()
    {
        while (_useInstances.Count > 0) Release(_useInstances[^1]);
    }

    /// <summary>Destroys every instance. The pool can still be used afterwards.</summary>
    public void Dispose()
    {
        ReleaseAll();
        while (_freeInstances.TryPop(out var instance)) instance.Destroy();
    }

    T Instantiate()
    {
        var instance = _create();
        instance.IsVisible = false;
        return instance;
    }
}

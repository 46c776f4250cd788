namespace Velmora.Game.Framework;

/// <summary>Objects made from one template, used again and again: the last one released comes first.</summary>
public sealed class SceneObjectPool(ISceneObjectInstantiator instantiator, Template template, int maxSize = SceneObjectPool.DefaultMaxSize) : ISceneObjectPool
{
    public const int DefaultMaxSize = 10000;

    readonly Stack<IPoolable> _free = [];

    public void Prefill(int count)
    {
        for (var i = 0; i < count; i++) Release(CreateObject());
    }

    public IPoolable Get()
    {
        var instance = _free.Count > 0 ? _free.Pop() : CreateObject();
        instance.SceneObject.IsVisible = true;
        instance.OnGetFromPool();
        return instance;
    }

    public void Release(IPoolable pooledObject)
    {
        if (_free.Contains(pooledObject))
        {
            ComplainAboutSecondRelease();
            return;
        }
        // destroyed together with its screen
        if (!pooledObject.SceneObject.IsAlive()) return;

        pooledObject.SceneObject.IsVisible = false;
        pooledObject.OnReleaseToPool();
        pooledObject.SceneObject.Detach();
        if (_free.Count < maxSize) _free.Push(pooledObject);
        else pooledObject.SceneObject.Destroy();
    }

    public void Clear()
    {
        foreach (var instance in _free) instance.SceneObject.Destroy();
        _free.Clear();
    }

    IPoolable CreateObject()
    {
        if (instantiator.Instantiate(template) is not IPoolable instance)
            throw new InvalidOperationException($"The template {template.Name} must have a component that implements the IPoolable interface.");
        instance.SetPool(this);
        return instance;
    }

    /// <summary>Stops tests. A player's game goes on, since the object is where it belongs.</summary>
    void ComplainAboutSecondRelease()
    {
        var complaint = $"A {template.Name} was released to its pool twice.";
#if DEBUG
        throw new InvalidOperationException(complaint);
#else
        TinyLog.Error(complaint);
#endif
    }
}

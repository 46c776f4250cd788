namespace Velmora.Game.Framework;

public interface ISceneObjectPool
{
    /// <summary>Visible, without a parent: the caller puts it into its place.</summary>
    IPoolable Get();

    /// <summary>Takes the object out of its place and keeps it for the next caller. Release each object once.</summary>
    void Release(IPoolable pooledObject);

    /// <summary>Destroys what waits in the pool. Objects in use stay alive and may come back.</summary>
    void Clear();
}

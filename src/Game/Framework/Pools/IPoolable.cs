using Avalonia.Controls;

namespace Velmora.Game.Framework;

/// <summary>A control that goes back to a pool after use. It keeps its pool to release itself.</summary>
public interface IPoolable
{
    Control SceneObject => (Control)this;

    void SetPool(ISceneObjectPool pool);

    void OnGetFromPool()
    {
    }

    /// <summary>The place to forget what was shown.</summary>
    void OnReleaseToPool()
    {
    }
}

using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Sits on every object that a <see cref="SceneObjectPool"/> made, and sends it back.</summary>
public sealed class SceneObjectPoolTag : Component
{
    public SceneObjectPool? Pool { get; set; }

    public void Release()
    {
        if (Pool != null)
        {
            Pool.Release(SceneObject);
        }
    }
}

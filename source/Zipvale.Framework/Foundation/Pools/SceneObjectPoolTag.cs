using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Is on every object created by a <see cref="SceneObjectPool"/>, and returns it to the pool.</summary>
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

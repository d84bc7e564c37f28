using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Returns its object to the pool. Every object that a <see cref="SceneObjectPool"/> creates has this component.
/// </summary>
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

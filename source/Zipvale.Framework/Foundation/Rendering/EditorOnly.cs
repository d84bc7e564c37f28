using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Marks an object that only helps to edit a scene: it is destroyed when the scene starts.</summary>
public sealed class EditorOnly : Component
{
    protected override void OnCreate()
    {
        base.OnCreate();
        DestroyNow(SceneObject);
    }
}

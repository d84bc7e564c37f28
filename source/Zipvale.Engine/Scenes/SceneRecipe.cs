using System.Collections;

namespace Zipvale.Engine;

/// <summary>
/// Defines the content of a scene. <see cref="Build"/> creates the objects; none of their hooks runs before all are
/// there.
/// </summary>
public abstract class SceneRecipe
{
    protected virtual void Build() { }

    /// <summary>
    /// Builds the scene in steps, for scenes that take longer than a frame: each `yield return null` is a place where
    /// an asynchronous load may continue in the next frame. After a yielded <see cref="Task"/>, building continues
    /// when the task has ended.
    /// </summary>
    public virtual IEnumerator BuildInSteps()
    {
        Build();
        yield break;
    }
}

/// <summary>The name by which a scene is loaded, and its place in the program's list if it has one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneNameAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    public int BuildIndex { get; init; } = -1;

    /// <summary>A short description of a showcase.</summary>
    public string About { get; init; } = "";
}

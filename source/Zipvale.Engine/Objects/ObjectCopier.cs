using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Copies a tree of scene objects: first all objects and components, then their values, then it activates the copy.
/// </summary>
internal static class ObjectCopier
{
    public static SceneObject Copy(
        SceneObject original,
        Transform? parent,
        (Vector3 Position, Quaternion Rotation)? place
    )
    {
        var copies = new Dictionary<object, object>();
        var copy = CopyTree(original, null, copies);
        copy.Name = original.Name + "(Copy)";
        copy.Template = original.Scene == Scenes.Templates ? original : original.Template;
        foreach (var (from, to) in copies.ToArray())
        {
            if (from is Component)
            {
                StoredFields.CopyAll(from, to, copies);
            }
        }

        if (place is var (position, rotation))
        {
            copy.Transform.LocalPosition = parent == null ? position : parent.PointToLocal(position);
            copy.Transform.LocalRotation =
                parent == null ? rotation : Quaternion.Normalize(Quaternion.Inverse(parent.Rotation) * rotation);
        }

        if (parent == null)
        {
            Scenes.Move(copy, Scenes.BuildTarget);
        }
        else
        {
            copy.Transform.SetParent(parent, keepWorldPlacement: false);
        }

        return copy;
    }

    private static SceneObject CopyTree(SceneObject original, Transform? parent, Dictionary<object, object> copies)
    {
        var copy = new SceneObject(original.Name, Scenes.Templates, parent, original.Transform is RectTransform)
        {
            Layer = original.Layer,
            Tag = original.Tag,
        };
        copy.SetActive(original.IsActiveSelf);
        copies.Add(original, copy);
        copies.Add(original.Transform, copy.Transform);
        for (var i = 1; i < original.ComponentCount; i++)
        {
            var component = original.GetComponentAt(i);
            var twin = (Component)Activator.CreateInstance(component.GetType())!;
            twin.AttachTo(copy);
            copy.TakeUnborn(twin);
            copies.Add(component, twin);
        }

        foreach (var child in original.Transform)
        {
            if (child.SceneObject.IsCopiedWithParent)
            {
                CopyTree(child.SceneObject, copy.Transform, copies);
            }
        }

        return copy;
    }
}

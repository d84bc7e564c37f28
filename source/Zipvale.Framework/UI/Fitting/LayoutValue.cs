using System.Numerics;

namespace Zipvale.Framework;

/// <summary>
/// A position or scale from the layout that a component replaces by a fitted one. It is copied with the component, so
/// that a copy of the fitted object is not fitted twice.
/// </summary>
[Serializable]
internal sealed class LayoutValue
{
    public Vector3 Original { get; set; }

    /// <summary>What the component has replaced the original with.</summary>
    public Vector3? Fitted { private get; set; }

    /// <summary>Takes the object's value as the original, unless it is the fitted one.</summary>
    public void Take(Vector3 current)
    {
        if (current != Fitted)
        {
            Original = current;
        }
    }
}

using System.Numerics;

namespace Zipvale.Framework;

/// <summary>
/// A position or scale from the layout that a component replaces, for example by one that fits the screen, or by that of
/// a pressed button or a hidden panel. It is copied with the component, so that the replacement does not become the
/// copy's original.
/// </summary>
[Serializable]
internal sealed class LayoutValue
{
    public Vector3 Original { get; set; }

    /// <summary>What the component has replaced the original with; null if it shows the original.</summary>
    public Vector3? Replacement { get; set; }

    /// <summary>Takes the object's value as the original, unless it is the replacement. Returns the original.</summary>
    public Vector3 Take(Vector3 current)
    {
        if (current != Replacement)
        {
            Original = current;
        }

        return Original;
    }
}

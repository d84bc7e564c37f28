namespace Zipvale.Engine;

/// <summary>How a rig blends from one virtual camera to another.</summary>
/// <param name="From">Name of the outgoing camera; empty for any.</param>
/// <param name="To">Name of the incoming camera; empty for any.</param>
/// <param name="Seconds">0 means a hard cut.</param>
[Serializable]
public readonly record struct CameraBlend(string From, string To, Ease Style, float Seconds)
{
    internal bool Fits(VirtualCamera from, VirtualCamera to) =>
        (From.Length == 0 || From == from.Name) && (To.Length == 0 || To == to.Name);
}

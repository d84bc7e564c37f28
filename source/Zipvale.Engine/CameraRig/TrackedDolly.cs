namespace Zipvale.Engine;

/// <summary>Places the virtual camera on a path, instead of following a target.</summary>
[Requires(typeof(VirtualCamera))]
public sealed class TrackedDolly : Component
{
    public DollyPath? Path { get; set; }

    /// <summary>Distance along the path, from 0 to the path's <see cref="DollyPath.Length"/>.</summary>
    public float PathPosition { get; set; }
}

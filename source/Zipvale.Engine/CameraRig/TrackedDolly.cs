namespace Zipvale.Engine;

/// <summary>Stands the virtual camera beside it on a path, in place of following a target.</summary>
[Requires(typeof(VirtualCamera))]
public sealed class TrackedDolly : Component
{
    public DollyPath? Path { get; set; }

    /// <summary>How far along the path, as a length: half way is half of the path's <see cref="DollyPath.Length"/>.</summary>
    public float PathPosition { get; set; }
}

using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// The sun of a scene: light from very far away along the object's z axis. If there are several, the latest is used.
/// </summary>
public sealed class Light : Component
{
    private static readonly List<Light> s_active = [];

    /// <summary>The light that shines now, or null.</summary>
    public static Light? Sun => s_active.Count > 0 ? s_active[^1] : null;

    public Color Color { get; set; } = Color.FromHex("FFF0D2");

    public float Intensity { get; set; } = 1.4f;

    /// <summary>0 casts no shadows, 1 keeps all of the sun's light out of them.</summary>
    public float ShadowStrength { get; set; } = 1;

    /// <summary>How far from the camera shadows are drawn.</summary>
    public float ShadowDistance { get; set; } = 120;

    internal Vector3 Direction => Transform.Forward;

    protected override void OnActivated()
    {
        base.OnActivated();
        s_active.Add(this);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        s_active.Remove(this);
    }
}

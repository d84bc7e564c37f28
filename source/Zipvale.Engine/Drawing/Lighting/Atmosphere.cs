using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// The sky of a scene, the light that comes from it, and the haze in front of it. If there are several, the latest is
/// used.
/// </summary>
public sealed class Atmosphere : Component
{
    private static readonly List<Atmosphere> s_active = [];

    /// <summary>The atmosphere in use, or null if no scene has one.</summary>
    public static Atmosphere? Current => s_active.Count > 0 ? s_active[^1] : null;

    /// <summary>The sky overhead.</summary>
    public Color SkyTop { get; set; } = Color.FromHex("2F9DF2");

    public Color SkyMiddle { get; set; } = Color.FromHex("92D9FF");

    /// <summary>The colour where sky and land meet, and that of the fog.</summary>
    public Color Horizon { get; set; } = Color.FromHex("E4F7FF");

    public AmbientMode AmbientMode { get; set; } = AmbientMode.Sky;

    /// <summary>Light from above; the only one in the flat mode.</summary>
    public Color SkyLight { get; set; } = Color.FromHex("87A9CC");

    public Color EquatorLight { get; set; } = Color.FromHex("8E99A3");

    /// <summary>Light that the ground reflects.</summary>
    public Color GroundLight { get; set; } = Color.FromHex("84896A");

    public float AmbientIntensity { get; set; } = 1;

    /// <summary>The distance from the camera at which the fog begins.</summary>
    public float FogStart { get; set; } = 60;

    /// <summary>
    /// The distance from the camera at which the fog is thickest. Against a bright horizon, land remains visible there
    /// as a faint silhouette. Sprites, texts and particles ignore the fog.
    /// </summary>
    public float FogEnd { get; set; } = 900;

    /// <summary>Its ambient light as three plain colours.</summary>
    public Ambience Ambience =>
        new(
            AmbientMode.Trilight,
            Color.FromLinear(Light.Sky),
            Color.FromLinear(Light.Equator),
            Color.FromLinear(Light.Ground)
        );

    /// <summary>The ambient light in linear colours.</summary>
    internal (Vector4 Sky, Vector4 Equator, Vector4 Ground) Light
    {
        get
        {
            var (sky, equator, ground) = new Ambience(AmbientMode, SkyLight, EquatorLight, GroundLight).Light;
            if (AmbientMode == AmbientMode.Sky)
            {
                sky = Vector4.Lerp(SkyTop.ToLinear(), SkyMiddle.ToLinear(), 0.75f) * 0.42f;
                equator = Vector4.Lerp(SkyMiddle.ToLinear(), Horizon.ToLinear(), 0.6f) * 0.3f;
            }

            return (sky * AmbientIntensity, equator * AmbientIntensity, ground * AmbientIntensity);
        }
    }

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

/// <summary>The source of the ambient light.</summary>
public enum AmbientMode
{
    /// <summary>From the sky's own colours.</summary>
    Sky = 0,

    /// <summary>From three colours: above, around and below.</summary>
    Trilight = 1,

    /// <summary>One colour from everywhere.</summary>
    Flat = 3,

    /// <summary>As <see cref="Trilight"/>; for lights that are set by code.</summary>
    Custom = 4,
}

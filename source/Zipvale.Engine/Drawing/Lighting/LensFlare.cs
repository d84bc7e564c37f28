using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>
/// Lens flare of the sun: a glow round it, and a row of coloured spots across the picture. Its light comes from
/// very far away along the object's z axis, and fades when something hides its source.
/// </summary>
public sealed class LensFlare : Component
{
    private const float FadeSeconds = 0.15f;

    private static readonly List<LensFlare> s_active = [];
    private static Material? s_material;

    private readonly List<Sight> _sights = [];
    private Mesh? _spots;

    public float Brightness { get; set; } = 1;

    public FlareSpot[] Spots
    {
        get;
        set
        {
            field = value;
            DestroyNow(_spots);
        }
    } =
    [
        new(1, 1.1f, Color.FromHex("FFD98A70")),
        new(1, 0.3f, Color.FromHex("FFF3D0E0")),
        new(0.55f, 0.07f, Color.FromHex("FFD23F60"), 1),
        new(0.3f, 0.12f, Color.FromHex("FF8A3D50"), 1),
        new(-0.25f, 0.06f, Color.FromHex("7FE3D470"), 1),
        new(-0.5f, 0.2f, Color.FromHex("B06BF050"), 1),
        new(-0.9f, 0.34f, Color.FromHex("2F9DF250"), 1),
    ];

    /// <summary>An invisible dot at the sun's position, for the occlusion query.</summary>
    private static Mesh Probe => field ??= MeshOf([new FlareSpot(1, 0.02f, Color.Clear)]);

    /// <summary>Draws above everything that a camera has drawn.</summary>
    internal static void DrawAll(GL gl, Camera camera)
    {
        foreach (var flare in CollectionsMarshal.AsSpan(s_active))
        {
            if (
                !camera.IsOrthographic
                && flare.Brightness > 0
                && (camera.LayerMask & 1 << flare.SceneObject.Layer) != 0
            )
            {
                flare.Draw(gl, camera);
            }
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
        _sights.Clear();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DestroyNow(_spots);
    }

    private void Draw(GL gl, Camera camera)
    {
        if (_spots == null)
        {
            _spots = MeshOf(Spots);
        }

        var sight = SightOf(camera);
        sight.Step(gl);
        gl.BeginQuery(QueryTarget.AnySamplesPassed, sight.Query.Handle);
        Draw(gl, Probe, Color.Clear);
        gl.EndQuery(QueryTarget.AnySamplesPassed);
        if (sight.Openness > 0)
        {
            Draw(gl, _spots, Color.White * (Brightness * sight.Openness));
        }
    }

    private void Draw(GL gl, Mesh mesh, Color tint)
    {
        if (s_material == null)
        {
            s_material = new Material("Zipvale/Flare");
        }

        var list = DrawList.Rent(default, Vector3.UnitZ, default, isForShadows: false);
        list.Add(mesh, s_material, Matrix4x4.CreateTranslation(-Transform.Forward), tint);
        list.Flush(gl);
        list.Return();
    }

    private Sight SightOf(Camera camera)
    {
        foreach (var sight in _sights)
        {
            if (ReferenceEquals(sight.Camera, camera))
            {
                return sight;
            }
        }

        _sights.RemoveAll(static sight => sight.Camera == null);
        var added = new Sight(camera);
        _sights.Add(added);
        return added;
    }

    private static Mesh MeshOf(FlareSpot[] spots)
    {
        var builder = new MeshBuilder();
        foreach (var (place, size, color, sharpness) in spots)
        {
            builder.AddQuad(Corner(-1, -1), Corner(-1, 1), Corner(1, 1), Corner(1, -1));

            int Corner(float x, float y) =>
                builder.Add(new Vector3(x, y, size), -Vector3.UnitZ, new Vector2(place, sharpness), color);
        }

        return builder.ToMesh("Flare");
    }

    /// <summary>An occlusion query of the sun for one camera: its result is available a frame later.</summary>
    private sealed class Sight(Camera camera)
    {
        private bool _isAsked;

        public Camera Camera { get; } = camera;

        public GpuObject Query { get; } = new(GpuObject.Kind.Query);

        public float Openness { get; private set; }

        public void Step(GL gl)
        {
            _isAsked &= !Query.Ensure();
            if (_isAsked)
            {
                gl.GetQueryObject(Query.Handle, QueryObjectParameterName.Result, out uint isSeen);
                Openness = Interpolation.MoveTowards(Openness, isSeen != 0 ? 1 : 0, Time.DeltaTime / FadeSeconds);
            }

            _isAsked = true;
        }
    }
}

/// <summary>A spot of light in a lens.</summary>
/// <param name="Place">1 lies on the sun, 0 in the middle of the picture, -1 opposite the sun.</param>
/// <param name="Size">Its radius; 1 is half of the picture's height.</param>
/// <param name="Sharpness">0 is a glow, 1 a disc.</param>
public readonly record struct FlareSpot(float Place, float Size, Color Color, float Sharpness = 0);

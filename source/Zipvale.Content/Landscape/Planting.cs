using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Game.PropGroupController;

namespace Zipvale.Content.Landscape;

/// <summary>
/// Puts models on the land, in drifts and groves that keep clear of the track and of larger models. One unit of the
/// models is <see cref="ModelScale"/> units of the track. Call <see cref="Show"/> last: it creates what was scattered
/// before.
/// </summary>
public sealed class Planting(TrackMap track, Terrain terrain, Transform parent)
{
    public const float ModelScale = 8;

    private readonly Dictionary<string, (Crop Crop, List<ScatteredMesh> Copies)> _kinds = [];
    private readonly List<(Vector2 At, float Radius)> _taken = [];

    /// <summary>Keeps a place free of everything that is planted later.</summary>
    public void Reserve(Vector2 at, float radius) => _taken.Add((at, radius));

    /// <summary>
    /// Places one model beside the track, on the ground or `up` units above the rails' bed. Its front faces the track,
    /// turned away by `angle` degrees.
    /// </summary>
    public SceneObject? Place(
        string model,
        float place,
        float side,
        float angle = 0,
        float scale = 1,
        float radius = 30,
        float? up = null
    )
    {
        var template = Resources.Load<SceneObject>("Models/Scenery/" + model);
        if (template == null)
        {
            return null;
        }

        var spot = track.Plan.At(place);
        var at = spot.Beside(side);
        var flat = new Vector2(at.X, at.Z);
        var copy = SceneObject.Copy(template, parent);
        var facing = spot.Right * (side > 0 ? -1 : 1);
        copy.Transform.Position = new Vector3(
            at.X,
            up is { } above ? spot.Position.Y + above : terrain.HeightAt(flat),
            at.Z
        );
        copy.Transform.Rotation = Rotations.Look(facing with { Y = 0 }) * Rotations.FromEuler(0, angle, 0);
        copy.Transform.LocalScale = new Vector3(ModelScale * scale);
        Reserve(flat, radius);
        return copy;
    }

    public void Scatter((Crop Crop, Func<Vector2, float, float> Density) plants) =>
        Scatter(plants.Crop, plants.Density);

    /// <summary>
    /// Scatters models over the land, at most one in each square of the crop's spacing. `density` returns the
    /// probability of a model, from 0 to 1, by the place and its distance from the track. Can run on a worker thread.
    /// </summary>
    public void Scatter(Crop crop, Func<Vector2, float, float> density)
    {
        const int Block = 8;
        var size = Block * crop.Spacing;
        var (min, max) = (track.Min - new Vector2(crop.Reach), track.Max + new Vector2(crop.Reach));
        for (var x = (int)MathF.Floor(min.X / size); x < max.X / size; x++)
        {
            for (var z = (int)MathF.Floor(min.Y / size); z < max.Y / size; z++)
            {
                // Skips blocks that are too far from the track. For plants that grow beside the rails, that is most of
                // the land.
                var middle = new Vector2(x + 0.5f, z + 0.5f) * size;
                if (track.Near(middle).Distance < crop.Reach + size)
                {
                    Scatter(crop, density, x * Block, z * Block, Block);
                }
            }
        }
    }

    private void Scatter(Crop crop, Func<Vector2, float, float> density, int fromX, int fromZ, int count)
    {
        for (var x = fromX; x < fromX + count; x++)
        {
            for (var z = fromZ; z < fromZ + count; z++)
            {
                var jitter = new Vector2(Noise.Hash(x, z, crop.Salt), Noise.Hash(x, z, crop.Salt + 1));
                var at = (new Vector2(x, z) + jitter) * crop.Spacing;
                var distance = terrain.RoomAt(at);
                if (
                    distance >= crop.From
                    && distance <= crop.Reach
                    && Noise.Hash(x, z, crop.Salt + 2) < density(at, distance)
                    && IsFree(at, crop.Radius)
                )
                {
                    Plant(crop, at, x, z);
                }
            }
        }
    }

    /// <summary>
    /// Adds a copy of a model. All copies of a model are drawn together, with the settings of the first copy's `crop`.
    /// </summary>
    public void Put(string model, Vector3 position, Quaternion rotation, float size, Crop crop)
    {
        if (!_kinds.TryGetValue(model, out var kind))
        {
            _kinds[model] = kind = (crop, []);
        }

        kind.Copies.Add(
            new ScatteredMesh(position, rotation, new Vector3(ModelScale * size * crop.Scale), Color32.White)
        );
    }

    /// <summary>
    /// Moves the models that not every device shows into prop groups, one for each tier, at
    /// "Prefabs/Props/`name`/tier". Each group gets a loader that decides whether it is loaded.
    /// </summary>
    public void OfferByTier(string name)
    {
        var props = new SceneObject("Props", parent);
        foreach (
            var tier in _kinds
                .GroupBy(static kind => kind.Value.Crop.Tier)
                .Where(static tier => tier.Key != ePropTier.Required)
                .ToList()
        )
        {
            var path = $"Prefabs/Props/{name}/{tier.Key}";
            var template = new TierTemplate(tier.Key, new(tier), parent.SceneObject.Layer);
            Resources.Register(path, () => template.Make());
            new SceneObject(tier.Key.ToString(), props.Transform).AddComponent<PropGroupLoader>(loader =>
                (loader._propTier, loader._propGroupPath) = (tier.Key, path)
            );
            foreach (var (model, _) in tier)
            {
                _kinds.Remove(model);
            }
        }

        props.AddComponent<PropGroupController>().FillList();
    }

    /// <summary>Shows kind after kind, and yields in between so that a scene can load over several frames.</summary>
    public IEnumerable<ScatteredMeshes> Show()
    {
        foreach (var (model, (crop, copies)) in _kinds)
        {
            var kind = AddKind(model, crop, copies, parent);

            // Sorts the copies now rather than all kinds in the first frame that shows them.
            _ = kind.LocalBounds;
            yield return kind;
        }

        _kinds.Clear();
    }

    private static ScatteredMeshes AddKind(string model, Crop crop, List<ScatteredMesh> copies, Transform parent)
    {
        var kind = new SceneObject(model, parent).AddComponent<ScatteredMeshes>();
        kind.Placements.AddRange(copies);
        kind.Mesh = Resources.Load<Mesh>("Models/Scenery/" + model);
        kind.FarMesh = Resources.Load<Mesh>($"Models/Scenery/{model}.far");
        kind.FarFrom = Math.Max(crop.SeenFrom / 6, 260);
        kind.SharedMaterial = Material.Lit;
        kind.CastsShadow = crop.Radius > 0;
        kind.CellSize = 200;
        kind.MaxDistance = crop.SeenFrom;
        return kind;
    }

    private void Plant(Crop crop, Vector2 at, int x, int z)
    {
        // Neighbours are mostly of one kind, with a stranger here and there.
        var drift = Noise.Soft(at / crop.DriftSize, crop.Salt) + (Noise.Hash(x, z, crop.Salt + 3) - 0.5f) * 0.35f;
        var model = crop.Models[(int)(Math.Clamp(drift * 1.3f - 0.15f, 0, 0.999f) * crop.Models.Length)];
        var size = 1 + (Noise.Hash(x, z, crop.Salt + 4) - 0.5f) * crop.SizeSpread;
        var up = Vector3.Lerp(Vector3.UnitY, terrain.NormalAt(at), crop.Tilt);
        var angle = Rotations.FromEuler(0, Noise.Hash(x, z, crop.Salt + 5) * 360, 0);
        Put(
            model,
            new Vector3(at.X, terrain.HeightAt(at) - 0.5f, at.Y),
            Rotations.Look(Vector3.Cross(Vector3.UnitX, up), up) * angle,
            size,
            crop
        );
        if (crop.Radius > 0)
        {
            _taken.Add((at, crop.Radius));
        }
    }

    private bool IsFree(Vector2 at, float radius)
    {
        foreach (var (other, otherRadius) in _taken)
        {
            var room = radius + otherRadius;
            if (Vector2.DistanceSquared(at, other) < room * room)
            {
                return false;
            }
        }

        return true;
    }

    private sealed class TierTemplate(
        ePropTier tier,
        Dictionary<string, (Crop Crop, List<ScatteredMesh> Copies)> kinds,
        int layer
    ) : Template
    {
        public override void Build(SceneObject root)
        {
            foreach (var (model, (crop, copies)) in kinds)
            {
                AddKind(model, crop, copies, root.Transform);
            }

            root.SetLayerOfTree(layer);
            root.AddComponent<PropGroup>(group => group._propTier = tier).UpdatePropList();
        }
    }
}

/// <summary>Models that are scattered together, and how.</summary>
public sealed record Crop(params string[] Models)
{
    /// <summary>The side length of the squares that hold one model each.</summary>
    public float Spacing { get; init; } = 60;

    /// <summary>The smallest distance from the middle of the track; <see cref="Reach"/> is the largest.</summary>
    public float From { get; init; } = 65;

    public float Reach { get; init; } = 900;

    /// <summary>The radius around each model that is kept free of others.</summary>
    public float Radius { get; init; } = 14;

    public float Scale { get; init; } = 1;

    public float SizeSpread { get; init; } = 0.5f;

    /// <summary>Size of the patches in which one kind prevails.</summary>
    public float DriftSize { get; init; } = 240;

    /// <summary>0 = grows upright, 1 = stands square on the slope.</summary>
    public float Tilt { get; init; }

    public float SeenFrom { get; init; } = 2600;

    /// <summary>Which devices and game modes show these models on a race track.</summary>
    public ePropTier Tier { get; init; } = ePropTier.Required;

    /// <summary>Another number gives another arrangement.</summary>
    public int Salt { get; init; }
}

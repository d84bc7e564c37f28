using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>
/// The supports of raised track: stacks of fat blocks in two colours. Decks beside the bed have room for scenery.
/// </summary>
internal sealed class RaisedTrack(TrackLayer track, Terrain terrain, Planting plants)
{
    private const float BlocksHeight = 32;

    private static readonly Color s_wood = Color.FromHex("D99A5B");
    private static readonly Color s_edge = Color.FromHex("A86A3C");

    private static readonly ProfilePoint[][] s_decks = [Deck(-1), Deck(1)];
    private static readonly Crop s_blocks = new() { Radius = 1, SeenFrom = 4000 };

    private int _count;

    /// <summary>The models of the blocks, which take turns.</summary>
    public string[] Blocks { get; init; } = ["SupportBlue", "SupportRed"];

    public void AddStacks(float from, float to)
    {
        for (var place = from; place <= to; place += 80)
        {
            var at = track.Plan.At(place);
            foreach (var side in (float[])[-24, 24])
            {
                var top = at.Beside(side) - Vector3.UnitY * 8;
                if (IsFree(top))
                {
                    AddStack(top, at.Forward);
                }
            }
        }
    }

    /// <summary>Adds one stack from the ground up to a point. `size` scales its blocks.</summary>
    public void AddStack(Vector3 top, Vector3 forward, float size = 1)
    {
        // Begins below the ground, so that no gap shows on a slope.
        var ground = terrain.HeightAt(new Vector2(top.X, top.Z)) - (terrain.SeaLevel is null ? 26 : 0);
        // Stacks from the top down, so that the bed lies on a whole block; the lowest one is partly in the ground.
        for (var height = top.Y; height > ground; height -= BlocksHeight * size)
        {
            var foot = top with { Y = height - BlocksHeight * size };
            plants.Put(Blocks[_count++ % Blocks.Length], foot, Rotations.Look(forward with { Y = 0 }), size, s_blocks);
        }
    }

    public void AddDecks(float from, float to)
    {
        Profile
            .Along(
                Profile.Of(Surface.Chalk, s_decks),
                track.Beds[track.Plan.RowAt(from)],
                "Decks",
                track.RatioOnBed(from),
                track.RatioOnBed(to)
            )
            .UpdateMesh();
    }

    /// <summary>Whether no other track runs below.</summary>
    private bool IsFree(Vector3 top)
    {
        for (var place = 0f; place < track.Plan.Length; place += 25)
        {
            var other = track.Plan.At(place).Position;
            if (other.Y < top.Y - 20 && Vector2.Distance(new Vector2(other.X, other.Z), new Vector2(top.X, top.Z)) < 75)
            {
                return false;
            }
        }

        return true;
    }

    private static ProfilePoint[] Deck(int side)
    {
        var (inner, outer) = (Railway.BedHalf - 2, 84f);
        var (left, right) = side < 0 ? (-outer, -inner) : (inner, outer);
        return [new(left, -6, s_edge), new(left, 0, s_wood), new(right, 0, s_wood), new(right, -6, s_edge)];
    }
}

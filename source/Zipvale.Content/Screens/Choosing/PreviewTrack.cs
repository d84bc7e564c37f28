using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens;

/// <summary>The straight pieces of track beneath a previewed train. The rails' top is at height 0.</summary>
internal static class PreviewTrack
{
    private const int Sleepers = 5;
    private const float SleeperSpacing = 6.8f;
    private const float Length = Sleepers * SleeperSpacing;
    private const float Gauge = 6.3f;

    public static List<CharacterPreviewTrack> AddPieces(Transform conveyor, int count)
    {
        var (mesh, paint) = (Piece(), new Material("Zipvale/FadingTrack"));
        return [.. Enumerable.Range(0, count).Select(_ => AddPiece(conveyor, mesh, paint))];
    }

    private static CharacterPreviewTrack AddPiece(Transform conveyor, Mesh mesh, Material paint)
    {
        var piece = AddGroup(conveyor, "Piece");
        var rails = Cards.CardParts.AddPart(piece, mesh, paint);
        rails.Transform.LocalEulerAngles = new Vector3(0, 90, 0);
        return piece.AddComponent<CharacterPreviewTrack>(track =>
        {
            (track._startAnchor, track._endAnchor) = (
                AddGroup(piece, "Start", -Length / 2),
                AddGroup(piece, "End", Length / 2)
            );
            track._fadingRenderers = [rails];
        });
    }

    /// <summary>Builds a piece from the top down, so that upper parts hide lower ones where it fades.</summary>
    private static Mesh Piece()
    {
        var mesh = new MeshBuilder();
        foreach (var x in (ReadOnlySpan<float>)[-Gauge, Gauge])
        {
            AddBar(mesh, new Vector3(x, 0, 0), new Vector3(0.85f, 1.5f, Length / 2), 0.3f, 0, "8E9CB4");
        }

        for (var i = 0; i < Sleepers; i++)
        {
            var middle = new Vector3(0, -1.5f, (i + 0.5f) * SleeperSpacing - Length / 2);
            AddBar(mesh, middle, new Vector3(10, 1.4f, 1.9f), 0.5f, 0.5f, i % 2 == 0 ? "C98552" : "BD7847");
        }

        AddBar(mesh, new Vector3(0, -2.8f, 0), new Vector3(15, 3, Length / 2), 2.8f, 0, "CFAE80");
        return mesh.ToMesh("Rails");
    }

    /// <summary>A block with bevelled upper edges. `size` is half its width, its height, and half its length.</summary>
    /// <param name="endBevel">0 for a block that runs on into the next piece; it has no ends.</param>
    private static void AddBar(MeshBuilder mesh, Vector3 top, Vector3 size, float bevel, float endBevel, string colour)
    {
        var (upper, rim, foot) = (
            Ring(size.X - bevel, 0, size.Z - endBevel),
            Ring(size.X, -bevel, size.Z),
            Ring(size.X, -size.Y, size.Z)
        );
        Face(upper[0], upper[1], upper[2], upper[3]);
        for (var i = 0; i < 4; i += endBevel == 0 ? 2 : 1)
        {
            var next = (i + 1) % 4;
            Face(rim[i], rim[next], upper[next], upper[i]);
            Face(foot[i], foot[next], rim[next], rim[i]);
        }

        Vector3[] Ring(float x, float y, float z) =>
            [
                top + new Vector3(-x, y, -z),
                top + new Vector3(-x, y, z),
                top + new Vector3(x, y, z),
                top + new Vector3(x, y, -z),
            ];

        void Face(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
        {
            var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
            mesh.AddQuad(Corner(a), Corner(b), Corner(c), Corner(d));

            int Corner(Vector3 at) => mesh.Add(at, normal, default, Color.FromHex(colour));
        }
    }
}

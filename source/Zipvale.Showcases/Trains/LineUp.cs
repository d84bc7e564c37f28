/*
 * Builds a theatre of outlines and runs the guessing game in it. OnCreate sets up the sheet, the
 * shelves, one Outline per train and the confetti, all below this object, so that entering and
 * leaving can switch them together. Enter aims the shared camera and makes each outline black
 * again, which starts a new round. OnTouched finds the outline under the finger, reveals it and
 * checks whether it was the last one.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>
/// A shadow theatre: every train's outline on three shelves. Whoever is touched turns into colour, whistles and is
/// named. When all are known, there is confetti.
/// </summary>
internal sealed class LineUp : Act
{
    private const int Shelves = 3;
    private const float ColumnWidth = 42;
    private const float RowHeight = 37;

    /// <summary>The height of the camera above the middle shelf.</summary>
    private const float Height = 20;

    /// <summary>
    /// Set and listened to by TrainsShowcase, which knows the act to go back to.
    /// </summary>
    internal UIButton _back = null!;

    /// <summary>
    /// In order of train ID. The index decides the shelf, the column and the delay with which an
    /// outline appears.
    /// </summary>
    private readonly List<Outline> _outlines = [];
    private ParticleEmitter[] _confetti = [];

    /// <summary>
    /// Rounds up, so that the last shelf may have gaps but no train is left over: 16 trains give 18
    /// / 3 = 6 columns.
    /// </summary>
    private static int Columns => (GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Count + Shelves - 1) / Shelves;

    public override void Enter()
    {
        base.Enter();
        // The other act uses the same camera, so it is set anew on each visit. With six columns,
        // an aspect of 16:9 keeps the distance at 620, while 4:3 gives a factor of 1.275 and about
        // 790.
        _eye.FieldOfView = 14;
        // Narrow screens show the whole width too.
        var distance = 620 * MathF.Max(1, 1.7f * Columns / 6 / _eye.Aspect);
        _eye.Transform.SetPositionAndRotation(new Vector3(0, Height, -distance), Quaternion.Identity);
        for (var i = 0; i < _outlines.Count; i++)
        {
            _outlines[i].Appear(i * 0.03f);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        AddSheet();
        var trains = GameConstants.TRAIN_IDS_TO_CHARACTER_NAME;
        var shadow = new Material("Zipvale/Unlit");
        foreach (var (train, name) in trains.OrderBy(static train => train.Key))
        {
            // The count is the index of the train about to be added. With six columns, index 7 is
            // row 1, column 1, which puts it at x = (1 - 2.5) * 42 = -63 on the middle shelf.
            var (row, column) = Math.DivRem(_outlines.Count, Columns);
            var place = new SceneObject(name, Transform).Transform;
            place.LocalPosition = new Vector3((column - (Columns - 1) / 2f) * ColumnWidth, (1 - row) * RowHeight, 0);
            _outlines.Add(place.AddComponent<Outline>(outline => (outline._train, outline._shadow) = (train, shadow)));
        }

        _confetti = [.. new[] { "Red", "Yellow", "Green", "Blue", "Violet" }.Select(AddConfetti)];
        // Comes after everything has been added, because the camera of this showcase draws just
        // this layer.
        SceneObject.SetLayerOfTree(GameLayers.Landscape);
        _window.TouchStarted += (_, finger) => OnTouched(finger);
    }

    private void OnTouched(TouchEvent finger)
    {
        if (
            !Physics.Cast(_eye.ScreenToRay(finger.Position), out var hit)
            || hit.Collider.GetComponent<Outline>() is not { } outline
        )
        {
            return;
        }

        // Has to be read before Reveal changes it. Otherwise touching a known train again, once
        // all are known, would bring more confetti.
        var wasKnown = outline.IsKnown;
        outline.Reveal();
        if (!wasKnown && _outlines.TrueForAll(static each => each.IsKnown))
        {
            AudioManager.Instance.PlaySFX("ZVL2_IG_EndOfRaceCelebration");
            foreach (var color in _confetti)
            {
                color.Emit(50);
            }
        }
    }

    private void AddSheet()
    {
        // The sheet hangs behind the trains, which stand at z = 0, and the curtain in front of
        // them. An unlit material keeps the sun from shading the glow.
        ToyShapes
            .Place("Sheet", Glow(), "FFFFFF", new Vector3(0, Height, 90), Transform)
            .GetComponent<MeshRenderer>()!
            .SharedMaterial = new Material("Zipvale/Unlit");
        ToyShapes.Place("Curtain", Curtain(), "FFFFFF", new Vector3(0, Height + 65, -20), Transform);
        var board = ToyShapes.Plate(Columns * ColumnWidth + 8, 22, 2.4f, 1.2f);
        for (var row = 0; row < Shelves; row++)
        {
            var place = new Vector3(0, (1 - row) * RowHeight - 2.4f, 0);
            ToyShapes.Place("Shelf", board, "9A4A22", place, Transform).Transform.LocalEulerAngles = new(90, 0, 0);
        }
    }

    /// <summary>Red velvet in folds, with a golden hem that hangs in arches.</summary>
    private static Mesh Curtain()
    {
        // Hides the property of the same name. The steps are 360 / 240 = 1.5 wide, so each fold of
        // 9 gets six of them.
        const int Columns = 240;
        const float Width = 360;
        const float Arch = 36;

        var (velvet, shade, gold) = (Color.FromHex("E8303A"), Color.FromHex("B81C34"), Color.FromHex("FFC93C"));
        var builder = new MeshBuilder();
        for (var column = 0; column <= Columns; column++)
        {
            var x = ((float)column / Columns - 0.5f) * Width;
            var (sine, cosine) = MathF.SinCos(x * MathF.Tau / 9);
            // Follows the slope of the folds: the depth is 1.4 * sin(x * Tau / 9), whose slope is
            // about 0.98 times the cosine. The -1 points to the camera.
            var normal = Vector3.Normalize(new Vector3(cosine, 0, -1));
            // Hangs lowest, at -5, where x is a multiple of 36, and rises to 0 halfway between.
            var hem = -5 * MathF.Abs(MathF.Cos(x * MathF.PI / Arch));
            Add(60, shade);
            Add(hem, velvet);
            // Repeats the corner at the hem in gold, so that the colours meet in a sharp line
            // instead of blending.
            Add(hem, gold);
            Add(hem - 1.8f, gold);

            void Add(float y, Color color)
            {
                var corner = builder.Add(new Vector3(x, y, sine * 1.4f), normal, default, color, Surface.Matte);
                // Each column adds four corners in two pairs, and an odd index completes a pair.
                // Corner 5 joins 1, 0, 4 and 5; corner 7 joins 3, 2, 6 and 7. The first column has
                // no neighbour to join.
                if (column > 0 && corner % 2 == 1)
                {
                    builder.AddQuad(corner - 4, corner - 5, corner - 1, corner);
                }
            }
        }

        return builder.ToMesh("Curtain");
    }

    /// <summary>Creates a sheet that looks as if a lamp shone behind it.</summary>
    private static Mesh Glow()
    {
        const int Parts = 48;

        (float Radius, string Color)[] rings = [(0, "FFFBE0"), (70, "FFF0B4"), (150, "FFC565"), (330, "F08A34")];
        var builder = new MeshBuilder();
        // Runs once more than there are parts, so that the last spoke lies on the first and closes
        // the circle.
        for (var part = 0; part <= Parts; part++)
        {
            var (sine, cosine) = MathF.SinCos(part * MathF.Tau / Parts);
            foreach (var (radius, color) in rings)
            {
                builder.Add(new Vector3(sine, cosine, 0) * radius, -Vector3.UnitZ, default, Color.FromHex(color));
            }

            for (var ring = 1; part > 0 && ring < rings.Length; ring++)
            {
                // Each spoke has one corner per ring: part 1, ring 1 gives 5 and 1, and so the
                // corners 0, 1, 5, 4. Corners 0 and 4 both lie in the middle, which leaves a
                // triangle.
                var (now, before) = (part * rings.Length + ring, (part - 1) * rings.Length + ring);
                builder.AddQuad(before - 1, before, now, now - 1);
            }
        }

        return builder.ToMesh("Glow");
    }

    /// <summary>
    /// With a rate of 0 nothing falls until OnTouched emits a burst of 50. The limit of 100 has
    /// room for two bursts.
    /// </summary>
    private ParticleEmitter AddConfetti(string color) =>
        Content.Trains.Sparks.Add(
            Transform,
            "Confetti",
            new Vector3(0, 70, -40),
            confetti =>
            {
                Content.Trains.Sparks.ShowEffect(confetti, "Confetti" + color);
                (confetti.Rate, confetti.MaxParticles, confetti.Lifetime) = (0, 100, (2.5f, 4.5f));
                (confetti.Shape, confetti.BoxSize, confetti.Speed) = (
                    EmitterShape.Box,
                    new Vector3(240, 20, 20),
                    (0, 14)
                );
                (confetti.MinSize, confetti.MaxSize) = (new Vector3(3), new Vector3(6));
                (confetti.Rotation, confetti.Spin) = ((0, 360), (-300, 300));
                (confetti.Gravity, confetti.Drag) = (new Vector3(0, -40, 0), 0.8f);
            }
        );
}

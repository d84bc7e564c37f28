/*
 * Builds a board of tiles, one for each value of Ease, and a row of nine animals before it. Build
 * turns each ease into a column and a row, and AddTile draws its curve and hands a ball to an
 * EaseRunner. Curve and ball both get their points from EaseRunner.PlaceAt, so the ball stays on
 * the line. AddAcrobats pairs each animal with a sound and an act, and MotionTouches on the camera
 * forwards touches to runners and acrobats alike.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>
/// A board on which balls run along every ease. The animals in front of it show what sequences can do.
/// </summary>
[SceneName(
    "Showcase/Motion",
    About = "every way to speed up and slow down, run by balls and animals that answer a touch"
)]
internal sealed class MotionShowcase : SceneRecipe
{
    private const float Across = 1.17f;
    private const float Down = 1.3f;
    private const float Lawn = -2.98f;

    /// <summary>A colour for each family of eases, from left to right; the first is that of the linear ease.</summary>
    private static readonly string[] s_colors =
    [
        "8E9BC4",
        "F2564B",
        "FF8A3D",
        "FFC22E",
        "8CCB3F",
        "2FB86B",
        "17B5A6",
        "2F9DF2",
        "5C6CF0",
        "9A5CF0",
        "F06BB8",
    ];

    protected override void Build()
    {
        new SceneObject("Air").AddComponent<Atmosphere>();
        var sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(42, 28, 0);
        sun.ShadowDistance = 40;
        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        camera.AddComponent<Camera>(camera => camera.FieldOfView = 30);
        camera.AddComponent<AudioListener>();
        camera.AddComponent<MotionTouches>();
        camera.Transform.Position = new Vector3(0, 0.9f, -14.4f);
        camera.Transform.LookAt(new Vector3(0, 0.1f, 0));

        // The centre lies one radius below Lawn, which puts the top of the ball at that height.
        ToyShapes.Place("Lawn", ToyShapes.Ball(60), "7ED35A", new Vector3(0, Lawn - 60, 2));
        ToyShapes.Place("Board", ToyShapes.Plate(13.2f, 4.45f, 0.35f, 0.4f), "2F7DEB", new Vector3(0, 1.22f, 0.36f));
        foreach (var x in new[] { -4.6f, 4.6f })
        {
            ToyShapes.Place("Post", ToyShapes.Plate(0.55f, 5, 0.3f, 0.15f), "FFC93C", new Vector3(x, -1.6f, 0.9f));
        }

        var tile = ToyShapes.Plate(1.06f, 1.18f, 0.09f, 0.16f);
        var ball = ToyShapes.Ball(0.085f);
        // The sum relies on the other eases being numbered from 1 in groups of three. Value 6
        // gives family 5 / 3 + 1 = 2 and member 5 % 3 = 2, the bottom tile of the third column. A
        // value above 30 would give family 11, beyond the end of the colours.
        foreach (var ease in Enum.GetValues<Ease>())
        {
            // Families stand side by side, their three members one below the other.
            var (family, member) = ease == Ease.Linear ? (0, 1) : (((int)ease - 1) / 3 + 1, ((int)ease - 1) % 3);
            AddTile(ease, family, member, tile, ball);
        }

        // The linear ease sits in row 1 of column 0, so rows 0 and 2 are free.
        AddHint(0, 0, tile);
        AddHint(0, 2, tile);
        AddAcrobats();
    }

    private static void AddTile(Ease ease, int family, int member, Mesh tile, Mesh ball)
    {
        var place = PlaceOf(family, member);
        var root = ToyShapes.Place(ease.ToString(), tile, "FFF6E0", place);
        // The collider is as wide as the column spacing, not the 1.06 of the tile, so touches
        // between two columns still hit one of them.
        root.AddComponent<BoxCollider>(box => box.Size = new Vector3(Across, Down, 0.4f));
        var points = new Vector3[49];
        for (var i = 0; i < points.Length; i++)
        {
            // Dividing by the length less one makes the 49 points run from exactly 0 to exactly 1,
            // and the float keeps the division from being cut to whole numbers. At z -0.1 the
            // curve lies behind the ball's track at -0.2.
            points[i] = EaseRunner.PlaceAt(ease, i / (points.Length - 1f), -0.1f);
        }

        ToyShapes.Place("Curve", ToyShapes.Wire(points, 0.024f), s_colors[family], default, root.Transform);
        var runner = ToyShapes.Place("Ball", ball, s_colors[family], default, root.Transform);
        // The waits grow to the right and downwards, from 0 to 10 * 0.09 + 2 * 0.05 = 1 second.
        root.AddComponent<EaseRunner>(tile =>
        {
            (tile._ease, tile._ball, tile._wait) = (ease, runner.Transform, family * 0.09f + member * 0.05f);
            tile._note = Resources.Load<AudioClip>($"Audio/SFX/RoaringFalls_Lily_{(family + member) % 8 + 1}");
        });
        var name = new SceneObject("Name", root.Transform).AddComponent<TextMesh>(text =>
        {
            (text.Text, text.CharacterSize, text.Anchor) = (ease.ToString(), 0.13f, TextAnchor.MiddleCenter);
            text.Color = Color.FromHex("5B4A7A");
        });
        name.Transform.LocalPosition = new Vector3(0, -0.5f, -0.1f);
    }

    /// <summary>Adds an ornament. The linear ease is alone in its column, which leaves room for two.</summary>
    private static void AddHint(int family, int member, Mesh tile)
    {
        var place = PlaceOf(family, member);
        ToyShapes.Place("Ornament", tile, member == 0 ? "FFD23F" : "FF7BA8", place);
        var model = ToyModels.Place("Scenery/Cog", place + new Vector3(0, 0, -0.25f), 0.7f);
        // The root does the turning, so the body that ToyModels.Place put under it is moved down
        // by half the height of 0.7. A model whose origin is at its foot then spins about its
        // middle.
        model.GetChild(0).LocalPosition = new Vector3(0, -0.35f, 0);
        model.TurnBy(new Vector3(0, 0, member == 0 ? 360 : -360), 6).SetEase(Ease.Linear).SetLoops(-1);
    }

    /// <summary>
    /// Column 5 of the eleven is centred at x 0, and row 1 lies at 1.22, the height of the board's
    /// own centre. Rows count downwards.
    /// </summary>
    private static Vector3 PlaceOf(int family, int member) =>
        new((family - 5) * Across, 1.22f + (1 - member) * Down * 1.05f, 0);

    private static void AddAcrobats()
    {
        (string Model, string Sound, float Height, Func<Transform, Tween> Act)[] acts =
        [
            ("Sheep", "FunnelTunnel_Sheep_1", 1.15f, Acts.OneAfterAnother),
            ("Penguin", "ChillyCastle_Penguin_1", 1.2f, Acts.Together),
            ("Frog", "RoaringFalls_FrogSong", 0.85f, Acts.AlongAPath),
            ("RabbitWhite", "FunnelTunnel_SheepJump", 1.3f, Acts.AgainAndAgain),
            ("RubberDuck", "DaringDocks_RubberDuck", 1.05f, Acts.ThereAndBack),
            ("Cow", "FunnelTunnel_Cow", 1.35f, Acts.Further),
            ("Snowman", "ChillyCastle_SnowmanSneeze", 1.35f, Acts.Shaken),
            ("OwlBrown", "ChillyCastle_Owl", 1.1f, Acts.Punched),
            ("HenBrown", "FunnelTunnel_Hens", 0.95f, Acts.Overlapping),
        ];
        for (var i = 0; i < acts.Length; i++)
        {
            var (model, sound, height, act) = acts[i];
            // Dividing by 2f centres the row for odd and even counts alike; nine animals stand
            // from -5.12 to 5.12.
            var place = new Vector3((i - (acts.Length - 1) / 2f) * 1.28f, Lawn + 0.02f, -1.9f);
            var acrobat = ToyModels.Place("Scenery/" + model, place, height);
            acrobat.AddComponent<Acrobat>(acrobat =>
                (acrobat._act, acrobat._wait, acrobat._sound) = (
                    act,
                    0.4f + i * 0.3f,
                    Resources.Load<AudioClip>("Audio/SFX/" + sound)
                )
            );
        }
    }
}

/*
 * Builds a small garden scene around a toy alarm clock that shows the validated time. Build starts
 * the save manager first, then sets up light, camera and scenery, and puts the clock together from
 * plates, balls and texts. The parts that move or change are handed to a ClockFace, which drives
 * them from then on, while rim, bells, feet and numerals stay as they are built. All parts of the
 * clock are children of one transform, so they move with it.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>An alarm clock on a lawn that shows the time, and on its face whether that can be trusted.</summary>
[SceneName(
    "Showcase/TrustedClock",
    About = "the time that the game goes by: the clock is green once a time server has confirmed it"
)]
internal sealed class TrustedClock : SceneRecipe
{
    protected override void Build()
    {
        // The save manager keeps the last confirmed time.
        SaveManager.PrewarmInstance();
        new SceneObject("Air").AddComponent<Atmosphere>();
        var sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(42, 28, 0);
        sun.ShadowDistance = 40;
        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        camera.AddComponent<Camera>(static camera => camera.FieldOfView = 30);
        camera.AddComponent<AudioListener>();
        camera.AddComponent<MotionTouches>();
        // The camera looks along positive z, so parts of the clock with a smaller z are nearer to
        // it and cover the others.
        camera.Transform.Position = new Vector3(0, 3, -14.4f);
        camera.Transform.LookAt(new Vector3(0, 2.6f, 0));
        // The centre lies 60 down, which brings the top of a ball of radius 60 to height 0. The
        // lawn falls away to the sides, so tree and house are sunk by 0.3 to keep them from
        // floating.
        ToyShapes.Place("Lawn", ToyShapes.Ball(60), "7ED35A", new Vector3(0, -60, 4));
        ToyModels.Place("Scenery/TreeGreen1", new Vector3(-5.4f, -0.3f, 4), 4.6f);
        ToyModels.Place("Scenery/House1", new Vector3(5.4f, -0.3f, 4), 4.4f, 20);

        var clock = new SceneObject("Clock").Transform;
        clock.Position = new Vector3(0, 2.7f, 0);
        clock.AddComponent<BoxCollider>(static box => box.Size = new Vector3(4.4f, 4.8f, 1));
        clock.AddComponent<Acrobat>(static acrobat =>
            (acrobat._act, acrobat._sound) = (Acts.Shaken, Resources.Load<AudioClip>("Audio/SFX/FunnelTunnel_Bell"))
        );
        AddBody(clock);
        // All six fields are filled while the component is being added, because ClockFace uses
        // them without checks from its Start on.
        clock.AddComponent<ClockFace>(face =>
        {
            face._dial = Disc("Dial", 3.7f, "FFFFFF", -0.5f, clock).GetComponent<MeshRenderer>()!;
            // The hands lie 0.08 apart in depth, hours at the back and seconds in front, so that
            // they pass over each other without touching.
            face._hours = AddHand("Hours", 0.95f, 0.24f, "26345E", -0.82f, clock);
            face._minutes = AddHand("Minutes", 1.45f, 0.17f, "26345E", -0.9f, clock);
            face._seconds = AddHand("Seconds", 1.5f, 0.07f, "F2564B", -0.98f, clock);
            face._mark = AddText("Mark", 1, new Vector3(0, -0.85f, -0.8f), clock);
            face._time = AddText("Time", 0.8f, new Vector3(0, -2.55f, -1), clock);
        });
        for (var hour = 1; hour <= 12; hour++)
        {
            // Sine goes to x and cosine to y, so the hours start at the top and run clockwise.
            // Hour 3 gives (1, 0) and lands at x = 1.5, and hour 12 lands at y = 1.5.
            var (x, y) = MathF.SinCos(hour * MathF.Tau / 12);
            AddText("Hour", 0.42f, new Vector3(x * 1.5f, y * 1.5f, -0.76f), clock).Text = $"{hour}";
        }
    }

    private static void AddBody(Transform clock)
    {
        Disc("Rim", 4.3f, "F2564B", 0, clock);
        var bell = ToyShapes.Ball(0.72f);
        var foot = ToyShapes.Ball(0.34f);
        // Both sides share the same two meshes, and only the sign of x mirrors them.
        foreach (var side in (int[])[-1, 1])
        {
            ToyShapes.Place("Bell", bell, "FFB52E", new Vector3(side * 1.35f, 1.95f, 0.2f), clock);
            ToyShapes.Place("Foot", foot, "FFB52E", new Vector3(side * 1.2f, -2.1f, 0), clock);
        }
    }

    /// <summary>
    /// A corner radius of half the width makes the square plate round. The depth is divided by 4,
    /// so the dial's -0.5 becomes -0.125, just in front of the rim at 0.
    /// </summary>
    private static SceneObject Disc(string name, float width, string color, float z, Transform clock) =>
        ToyShapes.Place(name, ToyShapes.Plate(width, width, 0.6f, width / 2), color, new Vector3(0, 0, z / 4), clock);

    /// <summary>Adds a hand that turns about the middle of the clock.</summary>
    private static Transform AddHand(string name, float length, float width, string color, float z, Transform clock)
    {
        // This empty object sits on the axis and is what ClockFace turns. The plate below it is
        // moved up by length / 2 - width, which leaves a short tail behind the axis: the hour hand
        // reaches from -0.24 to 0.71.
        var hand = new SceneObject(name, clock).Transform;
        hand.LocalPosition = new Vector3(0, 0, z);
        var plate = ToyShapes.Plate(width, length, 0.06f, width / 2);
        ToyShapes.Place("Plate", plate, color, new Vector3(0, length / 2 - width, 0), hand);
        return hand;
    }

    private static TextMesh AddText(string name, float size, Vector3 place, Transform clock)
    {
        var text = new SceneObject(name, clock).AddComponent<TextMesh>(text =>
        {
            (text.CharacterSize, text.Color) = (size, Color.White);
            (text.OutlineColor, text.OutlineWidth) = (Color.FromHex("26345E"), 0.13f);
        });
        text.Transform.LocalPosition = place;
        return text;
    }
}

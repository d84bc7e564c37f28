/*
 * Builds a scene of thirteen signs in two columns, with a camera that passes touches on. Build
 * makes one plate mesh that all signs share, and AddSign gives each its colour, collider, Acrobat
 * and two lines of text. Write fits each line to its board by measuring it once and shrinking it
 * if needed.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Signs that say the same in thirteen languages, each as large as its board allows.</summary>
[SceneName("Showcase/Letters", About = "one sentence in thirteen languages, on signs that answer a touch")]
internal sealed class LettersShowcase : SceneRecipe
{
    private const float Width = 6.2f;
    private const float Height = 0.9f;

    private static readonly (string Language, string Sentence)[] s_sentences =
    [
        ("English", "The little engine can!"),
        ("Deutsch", "Die kleine Lok schafft das!"),
        ("Français", "La petite locomotive y arrive !"),
        ("Español", "¡La pequeña locomotora puede!"),
        ("Português", "A pequena locomotiva consegue!"),
        ("Italiano", "La piccola locomotiva ce la fa!"),
        ("Nederlands", "Het kleine locje kan het!"),
        ("Русский", "Маленький паровозик сможет!"),
        ("日本語", "ちいさなきかんしゃは できる！"),
        ("简体中文", "小火车头，你能行！"),
        ("繁體中文", "小火車頭，你做得到！"),
        ("한국어", "꼬마 기관차는 할 수 있어!"),
        ("ไทย", "หัวรถจักรน้อยทำได้!"),
    ];

    /// <summary>The colours of the signs, used in turn so that no neighbours are alike.</summary>
    private static readonly string[] s_colors = ["F2564B", "2F9DF2", "FFB52E", "8B5CF0", "2FB86B", "FF7BA8", "17B5A6"];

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
        camera.Transform.Position = new Vector3(0, 0, -14.4f);

        // The ball's top lies at -63.5 + 60 = -3.5, just under the lower edge of the last sign at
        // -3.45.
        ToyShapes.Place("Lawn", ToyShapes.Ball(60), "7ED35A", new Vector3(0, -63.5f, 4));
        var plate = ToyShapes.Plate(Width, Height, 0.22f, 0.3f);
        for (var i = 0; i < s_sentences.Length; i++)
        {
            // The last one stands alone, in the middle.
            var x = i == s_sentences.Length - 1 ? 0 : (i % 2 - 0.5f) * (Width + 0.3f);
            // The whole-number division gives both signs of a pair the same row: 4 and 5 are in
            // row 2, at 3.12 - 2 * 1.02 = 1.08.
            AddSign(i, plate, new Vector3(x, 3.12f - i / 2 * (Height + 0.12f), 0));
        }
    }

    private static void AddSign(int number, Mesh plate, Vector3 place)
    {
        var (language, sentence) = s_sentences[number];
        // The index grows by 1 across a row and by 3 down a column, modulo 7, so signs side by
        // side or one above the other differ: 0 and 1 are followed by 3 and 4.
        var sign = ToyShapes.Place(language, plate, s_colors[(number + number / 2) % s_colors.Length], place);
        sign.AddComponent<BoxCollider>(box => box.Size = new Vector3(Width, Height, 0.5f));
        // Each sign waits 0.15 seconds longer than the one before, so the nudges pass down the
        // board like a wave.
        sign.AddComponent<Acrobat>(acrobat =>
        {
            (acrobat._act, acrobat._wait) = (Acts.Nudged, 0.6f + number * 0.15f);
            acrobat._sound = Resources.Load<AudioClip>($"Audio/SFX/RoaringFalls_Lily_{number % 8 + 1}");
        });
        // The plate's front is at z -0.22, so text at -0.25 stands just clear of it.
        Write(sign.Transform, language, new Vector3(0, 0.27f, -0.25f), Width - 0.8f, 0.22f, "FFF3C4");
        Write(sign.Transform, sentence, new Vector3(0, -0.12f, -0.25f), Width - 0.6f, 0.5f, "FFFFFF");
    }

    /// <summary>Writes words as large as the given width and height allow.</summary>
    private static void Write(Transform sign, string words, Vector3 place, float width, float height, string color)
    {
        var text = new SceneObject(words, sign).AddComponent<TextMesh>(text =>
        {
            (text.Text, text.CharacterSize, text.Anchor) = (words, height, TextAnchor.MiddleCenter);
            text.Color = Color.FromHex(color);
            text.OutlineColor = Color.FromHex("26345E");
            text.OutlineWidth = 0.1f;
            text.ShadowColor = Color.FromHex("1B2547");
        });
        text.Transform.LocalPosition = place;
        text.CharacterSize *= MathF.Min(1, width / text.LocalBounds.Size.X);
    }
}

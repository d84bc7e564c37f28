/*
 * Shows one row per language, with its name on the left and its sentence on the right, to compare
 * how the scripts are rendered. Build sets up an orthographic camera and then walks through the
 * table, calling Write twice for each entry. Write gives both texts the same outline and shadow,
 * so they differ only in words, size, anchor and colour.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Showcases;

/// <summary>The same sentence in thirteen languages, outlined and shaded.</summary>
[SceneName("Showcase/Letters")]
internal sealed class LettersShowcase : SceneRecipe
{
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

    protected override void Build()
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        // Inside the action, camera is the component; outside it is the object that carries it.
        camera.AddComponent<Camera>(camera =>
        {
            camera.IsOrthographic = true;
            camera.OrthographicSize = 384;
            camera.ClearMode = ClearMode.Color;
            camera.BackgroundColor = Color.FromHex("2F9DF2");
        });
        camera.Transform.Position = new Vector3(0, 0, -100);
        for (var i = 0; i < s_sentences.Length; i++)
        {
            // Thirteen rows, 57 apart, run from 342 down to 342 - 12 * 57 = -342, so they are
            // centred on zero and stay within the orthographic size of 384. Another language needs
            // a smaller step or a new start.
            var y = 342 - i * 57;
            // The name is anchored at its right end and the sentence at its left, which keeps a
            // gap of 30 between them whatever their lengths.
            Write(s_sentences[i].Language, new Vector3(-360, y, 0), 26, TextAnchor.MiddleRight, "FFD54A");
            Write(s_sentences[i].Sentence, new Vector3(-330, y, 0), 44, TextAnchor.MiddleLeft, "FFFFFF");
        }
    }

    private static void Write(string words, Vector3 place, float size, TextAnchor anchor, string color)
    {
        var text = new SceneObject(words).AddComponent<TextMesh>(text =>
        {
            (text.Text, text.CharacterSize, text.Anchor) = (words, size, anchor);
            text.Color = Color.FromHex(color);
            text.OutlineColor = Color.FromHex("26345E");
            text.OutlineWidth = 0.1f;
            text.ShadowColor = Color.FromHex("1B2547");
        });
        text.Transform.Position = place;
    }
}

using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Lays out a text within the width of a box collider, with one object for each word. A word's first character may be a
/// mark: "/" breaks the line, "^" indents it, "#N" places picture N, and "@" makes the word bold.
/// </summary>
public class TextArea : Component
{
    public const int MultipleSpacesCount = 10;

    private const int IndentSpaces = 4;

    internal string DefaultText = "";

    /// <summary>The scale of every word.</summary>
    internal float CharacterSize = 1;
    internal Color LetterColor = Color.Black;
    internal float LineHeight = 50;

    // Kept for subclasses: the layout reads neither.
    internal bool UseMultipleSpaces;
    internal Color TextColor = Color.Black;

    internal Vector3 BoldTextOffset;

    /// <summary>The pictures that the text places by their numbers.</summary>
    internal List<SceneObject> TextObjects = [];
    internal bool ShouldAlignCenter;
    internal float TextObjectOffsetY;
    internal Shader? ClippingTextMeshShader;
    internal Shader? ClippingImageShader;
    internal Transform? ClippingShaderTop;
    internal Transform? ClippingShaderBottom;
    internal SceneObject NormalTextTemplate = null!;
    internal SceneObject BoldTextTemplate = null!;
    internal BoxCollider TextBounds = null!;

    /// <summary>Stored, so that a copy replaces the lines that were copied with it.</summary>
    [Stored]
    private List<Transform> _lines = [];

    // The state of the line that is being filled.
    private float _indent;
    private float _advance;

    [field: Stored]
    public string Text { get; protected set; } = "";

    public IReadOnlyList<string> Words { get; private set; } = [];

    /// <summary>The objects of the words.</summary>
    public List<SceneObject> TextMeshes { get; } = [];

    public int LineCount => _lines.Count;

    /// <summary>The width of a space.</summary>
    public float WordSpacing { get; private set; }

    private float HalfWidth => WidthOf(TextBounds.Bounds) / 2;

    private float Baseline => LineHeight * (1 - LineCount);

    protected override void OnCreate()
    {
        base.OnCreate();
        using var size = Transform.AtFullSize();
        DestroyNow(GetComponent<TextMesh>());
        DestroyNow(GetComponent<MeshRenderer>());
        var sample = SceneObject.Copy(NormalTextTemplate, Transform);
        WordSpacing = WidthWith(sample, "a a") - 2 * WidthWith(sample, "a");
        DestroyNow(sample);
        if (LineCount == 0)
        {
            LoadDefaultText();
        }

        Build();
        if (GetComponent<BoxCollider>() is { } box)
        {
            var height = GetFlowTextHeight();
            box.Size = new Vector3(2 * HalfWidth, height, box.Size.Z);
            box.Center = box.Center with { Y = LineHeight - height / 2 };
        }
    }

    public void SetText(string newText)
    {
        Text = newText;
        Build();
    }

    public float GetFlowTextHeight() => LineHeight * (LineCount + 1);

    public virtual void Build()
    {
        using var size = Transform.AtFullSize();
        Text = ParseAndReplaceText(Text);
        Words = Text.Split(' ', '\n');
        Clear();
        StartLine(0);
        foreach (var word in Words)
        {
            Place(word);
        }

        if (ShouldAlignCenter)
        {
            AlignCenter();
        }
    }

    /// <param name="lineIndex">0 for the first line, then -1, -2 and so on.</param>
    public SceneObject NewLine(int lineIndex)
    {
        var line = new SceneObject($"Line{lineIndex}", Transform) { Layer = SceneObject.Layer };
        line.Transform.LocalPosition = new Vector3(-HalfWidth, 0, 0);
        return line;
    }

    /// <summary>Centres every line on the middle of the area.</summary>
    public void AlignCenter()
    {
        foreach (var line in _lines)
        {
            var boxes = line
                .SceneObject.GetComponentsInChildren<Renderer>(includeInactive: true)
                .ConvertAll(static renderer => renderer.Bounds);
            if (boxes.Count > 0)
            {
                var middle = boxes.Aggregate(static (all, box) => all.Including(box)).Center.X;
                line.Position += new Vector3(Transform.Position.X - middle, 0, 0);
            }
        }
    }

    public void SetClippingShaderOnTextChildren(SceneObject word) => Clip(word, ClippingTextMeshShader);

    public void SetClippingShaderOnChildren(SceneObject picture) => Clip(picture, ClippingImageShader);

    protected virtual string ParseAndReplaceText(string text) => text;

    protected virtual void LoadDefaultText() => Text = DefaultText;

    /// <summary>The indent of a line that begins because the one before is full.</summary>
    protected virtual float GetLineBreakIndentation() => 0;

    private void Clear()
    {
        // The pictures are kept for the next text.
        foreach (
            var picture in TextObjects.Where(picture => picture != null && _lines.Contains(picture.Transform.Parent!))
        )
        {
            picture.Transform.SetParent(Transform);
            picture.SetActive(false);
        }

        _lines.ForEach(static line => DestroyNow(line.SceneObject));
        _lines.Clear();
        TextMeshes.Clear();
    }

    private void StartLine(float indent)
    {
        _lines.Add(NewLine(-LineCount).Transform);
        (_indent, _advance) = (indent, 0);
    }

    private void Place(string token)
    {
        if (token.StartsWith('/'))
        {
            StartLine(0);
            return;
        }

        if (token.StartsWith('^'))
        {
            (token, _indent) = (token[1..], IndentSpaces * WordSpacing);
        }

        if (token.StartsWith('#'))
        {
            PlacePicture(token);
        }
        else
        {
            var isBold = token.StartsWith('@');
            PlaceWord(isBold ? token[1..] : token, isBold);
        }
    }

    private void PlacePicture(string token)
    {
        if (
            token is not [_, >= '0' and <= '9' and var digit, ..]
            || TextObjects.ElementAtOrDefault(digit - '0').OrNull() is not { } picture
        )
        {
            Zazoriv.LogError($"The text of {Name} has no picture for \"{token}\".", this);
            return;
        }

        // Reactivation creates the picture's sprite, which gives it a size, even while this area is being created.
        picture.SetActive(false);
        picture.Transform.SetParent(_lines[^1], keepWorldPlacement: false);
        picture.SetActive(true);
        var width = picture.GetComponentInChildren<Renderer>(includeInactive: true) is { } shown
            ? WidthOf(shown.Bounds)
            : 0;
        picture.Transform.LocalPosition = new Vector3(_indent + _advance + width / 2, Baseline + TextObjectOffsetY, 0);
        _advance += WordSpacing + width;
        SetClippingShaderOnChildren(picture);
    }

    private void PlaceWord(string text, bool isBold)
    {
        var word = SceneObject.Copy(isBold ? BoldTextTemplate : NormalTextTemplate, Transform);
        word.Transform.LocalScale = new Vector3(CharacterSize);
        word.GetComponent<TextMesh>()!.Color = LetterColor;
        var step = WordSpacing + WidthWith(word, text);
        if (_advance > 0 && _indent + _advance + step > 2 * HalfWidth)
        {
            StartLine(0);
            _indent = GetLineBreakIndentation();
        }

        var offset = isBold ? BoldTextOffset : Vector3.Zero;
        word.Transform.SetParent(_lines[^1], keepWorldPlacement: false);
        word.Transform.LocalPosition = new Vector3(_indent + _advance, Baseline, 0) + offset;
        _advance += step + offset.X;
        SetClippingShaderOnTextChildren(word);
        TextMeshes.Add(word);
    }

    private void Clip(SceneObject root, Shader? shader)
    {
        if (ClippingShaderTop == null || ClippingShaderBottom == null)
        {
            return;
        }

        foreach (var renderer in root.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            ClipShaders.Apply(renderer, shader, ClippingShaderTop.Position.Y, ClippingShaderBottom.Position.Y);
        }
    }

    private float WidthWith(SceneObject word, string text)
    {
        var mesh = word.GetComponent<TextMesh>()!;
        mesh.Text = text;
        return WidthOf(mesh.Bounds);
    }

    /// <summary>Returns the width of a part in the units of this area, in which the words are placed.</summary>
    private float WidthOf(Bounds part) => Transform.SizeToLocal(part.Size).X;
}

using System.Numerics;

namespace Zipvale.Engine;

/// <summary>The point of a text that lies at its object's position, or its alignment in a rectangle.</summary>
public enum TextAnchor
{
    UpperLeft = 0,
    UpperCenter = 1,
    UpperRight = 2,
    MiddleLeft = 3,
    MiddleCenter = 4,
    MiddleRight = 5,
    LowerLeft = 6,
    LowerCenter = 7,
    LowerRight = 8,
}

public enum TextAlignment
{
    Left = 0,
    Center = 1,
    Right = 2,
}

/// <summary>
/// A text in the world, sharp at every size, with an optional outline and shadow. Its bounds are up to date immediately
/// after a change.
/// </summary>
public sealed class TextMesh : Renderer
{
    private readonly MeshBuilder _builder = new();
    private readonly Mesh _mesh = new() { Name = "Text" };
    private TextLayout? _layout;
    private Bounds _bounds;
    private bool _isOutdated = true;
    private int _fontChanges = -1;
    private int _atlasVersion = -1;

    [Stored]
    private string _text = "";

    [Stored]
    private Font? _font;

    [Stored]
    private float _characterSize = 1;

    [Stored]
    private Color _color = Color.White;

    [Stored]
    private Color _outlineColor = Color.Black;

    [Stored]
    private float _outlineWidth;

    [Stored]
    private Color _shadowColor = Color.Clear;

    [Stored]
    private Vector2 _shadowOffset = new(0, -0.08f);

    [Stored]
    private TextAnchor _anchor = TextAnchor.MiddleCenter;

    [Stored]
    private TextAlignment _alignment = TextAlignment.Center;

    [Stored]
    private float _lineSpacing = 1;

    [Stored]
    private bool _isRichText = true;

    public string Text
    {
        get => _text;
        set => Set(ref _text, value ?? "");
    }

    /// <summary>The text's font; the game's default font if none is set.</summary>
    public Font Font
    {
        get => _font == null ? Font.Default : _font;
        set
        {
            if (!ReferenceEquals(_font, value))
            {
                _layout = null;
                Set(ref _font, value);
            }
        }
    }

    /// <summary>Font size: the height of an em, in units of the object's space.</summary>
    public float CharacterSize
    {
        get => _characterSize;
        set => Set(ref _characterSize, value);
    }

    public Color Color
    {
        get => _color;
        set => Set(ref _color, value);
    }

    public Color OutlineColor
    {
        get => _outlineColor;
        set => Set(ref _outlineColor, value);
    }

    /// <summary>As a share of the character size, up to 0.16; 0 = none.</summary>
    public float OutlineWidth
    {
        get => _outlineWidth;
        set => Set(ref _outlineWidth, value);
    }

    /// <summary>Transparent = no shadow.</summary>
    public Color ShadowColor
    {
        get => _shadowColor;
        set => Set(ref _shadowColor, value);
    }

    /// <summary>As shares of the character size.</summary>
    public Vector2 ShadowOffset
    {
        get => _shadowOffset;
        set => Set(ref _shadowOffset, value);
    }

    public TextAnchor Anchor
    {
        get => _anchor;
        set => Set(ref _anchor, value);
    }

    public TextAlignment Alignment
    {
        get => _alignment;
        set => Set(ref _alignment, value);
    }

    public float LineSpacing
    {
        get => _lineSpacing;
        set => Set(ref _lineSpacing, value);
    }

    /// <summary>Reads tags such as &lt;color=#FF8800&gt; instead of showing them.</summary>
    public bool IsRichText
    {
        get => _isRichText;
        set => Set(ref _isRichText, value);
    }

    /// <summary>As wide as the widest line and as high as all lines together; empty for an empty text.</summary>
    public override Bounds LocalBounds
    {
        get
        {
            Refresh();
            return _bounds;
        }
    }

    /// <summary>Width and height that another text would have here, in units of the object's space.</summary>
    public Vector2 Measure(string text)
    {
        _layout ??= new TextLayout(Font);
        _layout.Set(text, _characterSize, _lineSpacing, 0, _isRichText);
        return new Vector2(_layout.Width, text.Length == 0 ? 0 : _layout.Height);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CastsShadow = false;
        if (SharedMaterial == null)
        {
            SharedMaterial = Font.Material;
        }
    }

    protected internal override void Draw(DrawList list)
    {
        Refresh();
        if (SharedMaterial != null)
        {
            list.Add(_mesh, SharedMaterial, Transform.LocalToWorld, Tint, SortingDepth(list));
        }
    }

    private void Set<T>(ref T field, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(field, value))
        {
            field = value;
            _isOutdated = true;
        }
    }

    private void Refresh()
    {
        var font = Font;
        if (!_isOutdated && _fontChanges == Font.Changes && _atlasVersion == font.Atlas.Version)
        {
            return;
        }

        _isOutdated = false;
        _layout ??= new TextLayout(font);
        do
        {
            // If the atlas fills up in the middle of the text, it is cleared, and all glyphs must be looked up again.
            _atlasVersion = font.Atlas.Version;
            _layout.Set(_text, _characterSize, _lineSpacing, (int)_alignment / 2f, _isRichText);
        } while (_atlasVersion != font.Atlas.Version);

        _fontChanges = Font.Changes;
        if (SharedMaterial != null && SharedMaterial.MainTexture is GlyphAtlas atlas && atlas != font.Atlas)
        {
            if (ReferenceEquals(SharedMaterial.Owner, this))
            {
                SharedMaterial.MainTexture = font.Atlas;
            }
            else
            {
                SharedMaterial = font.Material;
            }
        }

        Build(_layout);
    }

    private void Build(TextLayout layout)
    {
        var height = layout.Height;
        var origin = new Vector2(
            -layout.Width * ((int)_anchor % 3) / 2,
            height * ((int)_anchor / 3) / 2 - layout.Ascent
        );
        _builder.Clear();
        if (_shadowColor.A > 0)
        {
            AddLetters(layout, origin + _shadowOffset * _characterSize, _shadowColor, _outlineWidth, isOneColor: true);
        }

        if (_outlineWidth > 0)
        {
            AddLetters(layout, origin, _outlineColor, _outlineWidth, isOneColor: true);
        }

        AddLetters(layout, origin, _color, 0, isOneColor: false);
        _builder.WriteTo(_mesh);
        _bounds =
            layout.Width > 0
                ? new Bounds(
                    new Vector3(origin.X + layout.Width / 2, origin.Y + layout.Ascent - height / 2, 0),
                    new Vector3(layout.Width, height, 0) / 2
                )
                : default;
    }

    private void AddLetters(TextLayout layout, Vector2 origin, Color color, float outline, bool isOneColor)
    {
        // The shader draws the pixels whose value in the distance field is above this one.
        var edge = new Surface((byte)Math.Clamp(128 - outline * Typeface.Em * 127 / GlyphAtlas.Spread, 8, 255));
        foreach (var (glyph, position, size, _, marks) in layout.Glyphs)
        {
            var min = origin + position + glyph.Min * size;
            var max = origin + position + glyph.Max * size;
            Color32 paint = isOneColor ? color : marks.Color ?? color;
            var a = Corner(min.X, min.Y, glyph.UvMin.X, glyph.UvMin.Y);
            var b = Corner(min.X, max.Y, glyph.UvMin.X, glyph.UvMax.Y);
            var c = Corner(max.X, max.Y, glyph.UvMax.X, glyph.UvMax.Y);
            var d = Corner(max.X, min.Y, glyph.UvMax.X, glyph.UvMin.Y);
            _builder.AddQuad(a, b, c, d);

            int Corner(float x, float y, float u, float v) =>
                _builder.Add(new Vector3(x, y, 0), -Vector3.UnitZ, new Vector2(u, v), paint, edge);
        }
    }
}

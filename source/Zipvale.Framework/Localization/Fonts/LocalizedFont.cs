using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A font that replaces others in some languages.</summary>
public sealed class LocalizedFont
{
    private float _scale = 1;

    public LocalizedFont() { }

    public LocalizedFont(Font font, params ReadOnlySpan<Locale> locales)
    {
        ArgumentNullException.ThrowIfNull(font);
        Font = font;
        Locales.AddRange(locales);
    }

    public Font? Font { get; set; }

    /// <summary>Added to the position of a text whose font is replaced.</summary>
    public Vector3 Offset { get; set; } = Vector3.One;

    /// <summary>The factor for the text's size; 0 means 1.</summary>
    public float Scale
    {
        get => _scale;
        set => _scale = value == 0 ? 1 : value;
    }

    public List<Locale> Locales { get; } = [];

    /// <summary>The fonts to replace; if empty, all.</summary>
    public List<Font> ReplacedFonts { get; } = [];

    /// <summary>A description such as "ja, ko: * → F", for lists of these fonts.</summary>
    public string Name
    {
        get
        {
            var locales = string.Join(", ", Locales.Select(static locale => locale.ID));
            var replaced = string.Join(
                ", ",
                ReplacedFonts.Where(static font => font != null).Select(font => font.Name)
            );
            return (locales.Length > 0 ? locales + ": " : "")
                + (replaced.Length > 0 ? replaced : "*")
                + " "
                + (Font == null ? "" : "→ " + Font.Name);
        }
    }

    public bool Replaces(Font? font) => ReplacedFonts.Count == 0 || font != null && ReplacedFonts.Contains(font);
}

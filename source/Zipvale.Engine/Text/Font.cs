using SkiaSharp;

namespace Zipvale.Engine;

/// <summary>
/// A font: a list of font files. Each is the fallback for glyphs that the earlier files lack, and the system's own
/// fonts come last. Missing files are skipped.
/// </summary>
public sealed class Font : EngineObject
{
    /// <summary>The first of the East Asian, full-width characters.</summary>
    internal const char FirstIdeograph = '\u2E80';

    private const string DefaultPath = "Fonts/Rounded";

    private readonly List<(string Language, Typeface Face)> _faces = [];
    private readonly Dictionary<(string Language, int Character), Typeface> _faceOf = [];
    private static string s_language = "";
    private Typeface? _first;
    private string? _boldPath;

    /// <summary>Creates a font from the system's own fonts.</summary>
    public Font() { }

    private Font(IEnumerable<(string Language, Typeface Face)> faces) => _faces.AddRange(faces);

    /// <summary>The default font of texts.</summary>
    public static Font Default => field != null ? field : field = Resources.Load<Font>(DefaultPath) ?? new Font([]);

    /// <summary>
    /// The tag of the current language, such as zh-CN. Characters that several languages share are drawn as this
    /// language writes them. A change updates all texts.
    /// </summary>
    public static string Language
    {
        get => s_language;
        set
        {
            if (s_language != value)
            {
                s_language = value;
                Changes++;
            }
        }
    }

    /// <summary>The bold weight of this font; the font itself if it has none.</summary>
    public Font Bold => field ??= (_boldPath is null ? null : Resources.Load<Font>(_boldPath)).OrNull() ?? this;

    /// <summary>Incremented when texts must be laid out again.</summary>
    internal static int Changes { get; private set; }

    internal GlyphAtlas Atlas { get; } = new();

    /// <summary>The material of all texts in this font that have none of their own.</summary>
    public Material Material => field != null ? field : field = new Material("Zipvale/Text") { MainTexture = Atlas };

    /// <summary>The main typeface; its metrics set the line height.</summary>
    internal Typeface First => _first ??= _faces.Count > 0 ? _faces[0].Face : new Typeface(SKTypeface.Default);

    /// <summary>Starts loading <see cref="Default"/> on a worker thread.</summary>
    public static void PrepareDefault() => Resources.LoadAsync<Font>(DefaultPath);

    /// <summary>Renders glyphs in advance, so that no frame has to wait for them.</summary>
    public void Warm(string letters) => new TextLayout(this).Set(letters, 1, 1, 0, false);

    /// <summary>
    /// Reads a list of font files in "Fonts/Files". A line "zh-CN: name" names the preferred file for the ideographs of
    /// that language, and "bold: path" the font with the bold weight.
    /// </summary>
    internal static Func<Font> Read(string file)
    {
        var faces = new List<(string, Typeface)>();
        string? boldPath = null;
        foreach (var line in File.ReadAllLines(file))
        {
            var parts = line.Split(':', StringSplitOptions.TrimEntries);
            if (parts is ["bold", var path])
            {
                boldPath = path;
            }
            else if (line.Length > 0 && line[0] != '#' && Typeface.Find("Fonts/Files/" + parts[^1]) is { } face)
            {
                faces.Add((parts.Length > 1 ? parts[0] : "", face));
            }
        }

        if (faces.Count == 0)
        {
            Log.Warning("The game's own letters are not there; the system's stand in.");
        }

        return () => new Font(faces) { _boldPath = boldPath };
    }

    /// <summary>
    /// Returns the first typeface that has a character, or else the system's choice. For ideographs, the typefaces of
    /// the current language come first.
    /// </summary>
    internal Typeface FaceFor(int character)
    {
        if (_faceOf.TryGetValue((s_language, character), out var known))
        {
            return known;
        }

        // Only ideographs differ between languages: names in Latin letters look the same in all languages.
        var isShared = character >= FirstIdeograph;
        var face =
            FirstWith(
                character,
                language => isShared && language.Length > 0 && s_language.StartsWith(language, StringComparison.Ordinal)
            )
            ?? FirstWith(character, static language => language.Length == 0)
            ?? FirstWith(character, static _ => true)
            ?? FromSystem(character);
        _faceOf[(s_language, character)] = face;
        return face;
    }

    /// <summary>
    /// Returns a typeface that has all ideographs of a line, so that no word mixes two typefaces. Returns null if the
    /// line has no ideographs, or if no typeface has them all.
    /// </summary>
    internal Typeface? FaceForIdeographs(string line)
    {
        if (!line.Any(static character => IsIdeograph(character)))
        {
            return null;
        }

        var first = line.First(static character => IsIdeograph(character));
        var preferred = FaceFor(first);
        return HasAll(preferred)
            ? preferred
            : _faces.Find(entry => HasAll(entry.Face)).Face
                // A system font that was found for a rare character may have the others too.
                ?? line.Where(static character => IsIdeograph(character))
                    .Select(character => FaceFor(character))
                    .FirstOrDefault(HasAll);

        bool HasAll(Typeface face) => line.All(character => !IsIdeograph(character) || face.Has(character));
    }

    /// <summary>Full-width punctuation is ignored: some families keep it in a file of its own.</summary>
    private static bool IsIdeograph(int character) => character is >= FirstIdeograph and not (>= 0xFF00 and <= 0xFFFF);

    private Typeface? FirstWith(int character, Func<string, bool> isWanted)
    {
        foreach (var (language, face) in _faces)
        {
            if (isWanted(language) && face.Has(character))
            {
                return face;
            }
        }

        return null;
    }

    private Typeface FromSystem(int character)
    {
        string[] languages = s_language.Length > 0 ? [s_language] : [];
        // A font that names no bold weight is bold itself.
        var style = _boldPath is null ? SKFontStyle.Bold : SKFontStyle.Normal;
        var match = SKFontManager.Default.MatchCharacter(null, style, languages, character);
        return match is null ? First : Typeface.Of(match);
    }
}

using SkiaSharp;

namespace Zipvale.Engine;

/// <summary>
/// Letters that texts are set in: a row of font files, each asked in turn for the letters that those before it lack,
/// and the system's own fonts after them. Where a file is missing the next one stands in.
/// </summary>
public sealed class Font : EngineObject
{
    /// <summary>From here on characters fill a square each.</summary>
    internal const char FirstIdeograph = '\u2E80';

    private const string DefaultPath = "Fonts/Rounded";

    private readonly List<(string Language, Typeface Face)> _faces = [];
    private readonly Dictionary<(string Language, int Character), Typeface> _faceOf = [];
    private static string s_language = "";
    private Typeface? _first;
    private string? _boldPath;

    /// <summary>The system's own letters.</summary>
    public Font() { }

    private Font(IEnumerable<(string Language, Typeface Face)> faces) => _faces.AddRange(faces);

    /// <summary>What a text uses that names no font.</summary>
    public static Font Default => field != null ? field : field = Resources.Load<Font>(DefaultPath) ?? new Font([]);

    /// <summary>
    /// Tag of the language whose shapes are wanted where scripts share their letters, such as zh-CN. Texts follow at
    /// once.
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

    /// <summary>The heavier weight of these letters; a font without one is its own.</summary>
    public Font Bold => field ??= (_boldPath is null ? null : Resources.Load<Font>(_boldPath)).OrNull() ?? this;

    /// <summary>Grows when texts must be set anew.</summary>
    internal static int Changes { get; private set; }

    internal GlyphAtlas Atlas { get; } = new();

    /// <summary>Shared by all texts in this font that have no material of their own.</summary>
    public Material Material => field != null ? field : field = new Material("Zipvale/Text") { MainTexture = Atlas };

    /// <summary>The face of ordinary letters; its measures make the lines.</summary>
    internal Typeface First => _first ??= _faces.Count > 0 ? _faces[0].Face : new Typeface(SKTypeface.Default);

    /// <summary>Begins to read the letters of <see cref="Default"/> on a worker thread.</summary>
    public static void PrepareDefault() => Resources.LoadAsync<Font>(DefaultPath);

    /// <summary>Draws letters ahead, so that no frame has to wait for them.</summary>
    public void Warm(string letters) => new TextLayout(this).Set(letters, 1, 1, 0, false);

    /// <summary>
    /// Reads a list of font files that lie in "Fonts/Files"; "zh-CN: name" goes first for the ideographs of that
    /// language, and "bold: path" names the font of the heavier weight.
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

    /// <summary>The first face that has a character, or the system's choice.</summary>
    internal Typeface FaceFor(int character)
    {
        if (_faceOf.TryGetValue((s_language, character), out var known))
        {
            return known;
        }

        // Only ideographs differ between languages: names in Latin letters look the same in all of them.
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
    /// The face for the ideographs of a line: one that has them all, so that a word is not set in two hands. Null when
    /// the line has none, or no face has all.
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
                // One that the system gave for a rare letter may have the others too.
                ?? line.Where(static character => IsIdeograph(character))
                    .Select(character => FaceFor(character))
                    .FirstOrDefault(HasAll);

        bool HasAll(Typeface face) => line.All(character => !IsIdeograph(character) || face.Has(character));
    }

    /// <summary>Full-width punctuation does not count: some families keep it in a file of its own.</summary>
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
        // Only the lighter letters name heavier ones.
        var style = _boldPath is null ? SKFontStyle.Bold : SKFontStyle.Normal;
        var match = SKFontManager.Default.MatchCharacter(null, style, languages, character);
        return match is null ? First : Typeface.Of(match);
    }
}

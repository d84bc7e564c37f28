namespace Zipvale.Workshop.Sounds.Music;

/// <summary>The toy band: names used in the scores, and their places in a General MIDI sound font.</summary>
public static class Instruments
{
    /// <summary>Drums have a channel of their own; their "program" is the kit.</summary>
    public static readonly Dictionary<string, int> Kits = new()
    {
        ["drums"] = 0,
        ["brushes"] = 40,
        ["orchestral-drums"] = 48,
    };

    public static readonly Dictionary<string, int> Programs = new()
    {
        ["piano"] = 0,
        ["celesta"] = 8,
        ["glockenspiel"] = 9,
        ["music-box"] = 10,
        ["vibraphone"] = 11,
        ["marimba"] = 12,
        ["xylophone"] = 13,
        ["bells"] = 14,
        ["organ"] = 19,
        ["accordion"] = 21,
        ["harmonica"] = 22,
        ["guitar"] = 24,
        ["muted-guitar"] = 28,
        ["double-bass"] = 32,
        ["violin"] = 40,
        ["cello"] = 42,
        ["plucked-strings"] = 45,
        ["harp"] = 46,
        ["timpani"] = 47,
        ["strings"] = 48,
        ["voices"] = 52,
        ["trumpet"] = 56,
        ["trombone"] = 57,
        ["tuba"] = 58,
        ["muted-trumpet"] = 59,
        ["horn"] = 60,
        ["brass"] = 61,
        ["oboe"] = 68,
        ["bassoon"] = 70,
        ["clarinet"] = 71,
        ["piccolo"] = 72,
        ["flute"] = 73,
        ["recorder"] = 74,
        ["pan-pipes"] = 75,
        ["whistling"] = 78,
        ["ocarina"] = 79,
        ["banjo"] = 105,
        ["kalimba"] = 108,
        ["fiddle"] = 110,
        ["steel-drums"] = 114,
        ["woodblock"] = 115,
    };

    /// <summary>One letter for each drum, so that a beat reads like a word: "kh" is a kick with a hat.</summary>
    public static readonly Dictionary<char, int> Drums = new()
    {
        ['k'] = 36,
        ['x'] = 37,
        ['s'] = 38,
        ['c'] = 39,
        ['h'] = 42,
        ['p'] = 44,
        ['o'] = 46,
        ['l'] = 45,
        ['m'] = 47,
        ['u'] = 50,
        ['z'] = 49,
        ['r'] = 51,
        ['t'] = 54,
        ['b'] = 56,
        ['g'] = 69,
        ['a'] = 70,
        ['w'] = 76,
        ['v'] = 77,
        ['i'] = 81,
        ['j'] = 83,
    };
}

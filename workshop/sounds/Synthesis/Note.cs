namespace Zipvale.Workshop.Sounds.Synthesis;

/// <summary>Notes by name, as "C5" or "F#4" or "Bb3".</summary>
public static class Note
{
    /// <summary>The pitches of several notes, written with blanks between them.</summary>
    public static double[] Row(string names) => [.. names.Split(' ').Select(Hertz)];

    public static double Hertz(string name) => 440 * Math.Pow(2, (Key(name) - 69) / 12.0);

    /// <summary>Returns the MIDI number of a note; middle C is 60.</summary>
    public static int Key(string name)
    {
        var step = "C D EF G A B".IndexOf(name[0]);
        var accidental = name[1..^1].Sum(sign => sign == '#' ? 1 : -1);
        return step + accidental + 12 * (name[^1] - '0' + 1);
    }
}

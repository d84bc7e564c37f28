using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Music;

/// <summary>
/// A piece of music written as text. A bar is shared evenly among its signs: four signs are quarter notes, eight are
/// eighths. The signs are in the README.
/// </summary>
public sealed class Score
{
    // Music that loops is played three times. The second pass is kept: it starts with the ring-out of the first.
    private const int Passes = 3;

    private readonly Dictionary<string, Part> _parts = [];
    private readonly Dictionary<string, Section> _sections = [];
    private string[] _order = [];
    private double _tempo = 120;
    private double _swing;
    private int _beats = 4;
    private double _pulse = 1;
    private int _shift;

    // Seconds after the last bar, for music that plays once.
    private double _ringOut = 2.5;

    /// <summary>In LUFS: the average for music that loops, the loudest moment for music that plays once.</summary>
    public double Loudness { get; private set; } = -26.5;

    public bool Once { get; private set; }

    /// <summary>Whether the music is positional, and therefore mono.</summary>
    public bool InSpace { get; private set; }

    /// <param name="Middle">The key around which the notes of a chord gather.</param>
    /// <param name="Touch">The share of a note's length for which it is held down.</param>
    private sealed record Part(int Channel, bool Drums, int Program, int Middle, int Strength, double Touch)
    {
        public required int Volume { get; init; }
        public required double Side { get; init; }
        public required int Room { get; init; }
    }

    private sealed record Section(List<Chord[]> Chords, Dictionary<Part, List<string[]>> Bars)
    {
        // The parts inherited from the section that this one is based on; replaced when the part gets notes of its own.
        public HashSet<Part> Taken { get; } = [.. Bars.Keys];

        public int Length => Math.Max(Chords.Count, Bars.Count == 0 ? 0 : Bars.Values.Max(bars => bars.Count));
    }

    public static Score Read(string path)
    {
        var score = new Score();
        Section? section = null;
        var number = 0;
        foreach (var line in File.ReadLines(path))
        {
            number++;
            var words = line.Split(" #")[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0].StartsWith('#'))
                continue;
            try
            {
                score.Take(words, ref section);
            }
            catch (Exception problem)
            {
                throw new FormatException($"{path}, line {number}: {problem.Message}", problem);
            }
        }
        return score;
    }

    /// <summary>Writes the notes, and returns the length of one pass in seconds, including the ring-out.</summary>
    public double WriteTo(string path)
    {
        var file = new MidiFile(_tempo);
        foreach (var part in _parts.Values)
        {
            file.Program(part.Channel, part.Program);
            file.Control(part.Channel, 7, part.Volume);
            file.Control(part.Channel, 10, (int)(64 + 63 * part.Side));
            file.Control(part.Channel, 91, part.Room);
        }

        var beat = 0.0;
        for (var pass = 0; pass < (Once ? 1 : Passes); pass++)
        {
            foreach (var entry in _order)
            {
                // "A+2" plays section A two semitones higher.
                var name = entry.Split('+');
                var section = _sections[name[0]];
                _shift = name.Length > 1 ? int.Parse(name[1]) : 0;
                foreach (var (part, bars) in section.Bars)
                    Play(file, part, bars, section, beat);
                beat += section.Length * _beats;
            }
        }
        if (Once)
            beat += _ringOut * _tempo / 60;
        file.Write(path, beat);
        return beat / (Once ? 1 : Passes) * 60 / _tempo;
    }

    private void Take(string[] words, ref Section? section)
    {
        switch (words[0])
        {
            case "tempo":
                _tempo = double.Parse(words[1]);
                break;
            case "beats":
                _beats = int.Parse(words[1]);
                break;
            case "pulse":
                _pulse = double.Parse(words[1]);
                break;
            case "swing":
                _swing = double.Parse(words[1]);
                break;
            case "once":
                Once = true;
                _ringOut = words.Length > 1 ? double.Parse(words[1]) : _ringOut;
                break;
            case "in-space":
                InSpace = true;
                break;
            case "loudness":
                Loudness = double.Parse(words[1]);
                break;
            case "part":
                AddPart(words);
                break;
            case "section" when words.Length == 4:
                var model = _sections[words[3]];
                section = _sections[words[1]] = new Section([.. model.Chords], new(model.Bars));
                break;
            case "section":
                section = _sections[words[1]] = new Section([], []);
                break;
            case "order":
                _order = words[1..];
                break;
            case "chords":
                section!.Chords.AddRange(Bars(words[1..]).Select(bar => bar.Select(name => new Chord(name)).ToArray()));
                break;
            default:
                var part = _parts[words[0]];
                if (section!.Taken.Remove(part) || !section.Bars.TryGetValue(part, out var bars))
                    section.Bars[part] = bars = [];
                foreach (var bar in Bars(words[1..]))
                {
                    if (bar is not ["%"] && 48 % bar.Length != 0)
                        throw new FormatException($"{bar.Length} signs do not fill a bar: {string.Join(' ', bar)}");
                    bars.Add(bar is ["%"] ? bars[^1] : bar);
                }
                break;
        }
    }

    // part NAME INSTRUMENT [volume 100] [side 0] [room 40] [around C4] [strength 90] [touch 0.9]
    private void AddPart(string[] words)
    {
        string Option(string name, string standard) =>
            Array.IndexOf(words, name) is var i and > 0 ? words[i + 1] : standard;

        var drums = Instruments.Kits.TryGetValue(words[2], out var program);
        if (!drums)
            program = Instruments.Programs[words[2]];
        var melodic = _parts.Values.Count(part => !part.Drums);
        var channel = drums ? 9 : melodic + (melodic >= 9 ? 1 : 0);
        _parts[words[1]] = new Part(
            channel,
            drums,
            program,
            Note.Key(Option("around", "C4")),
            int.Parse(Option("strength", "90")),
            double.Parse(Option("touch", "0.9"))
        )
        {
            Volume = int.Parse(Option("volume", "100")),
            Side = double.Parse(Option("side", "0")),
            Room = int.Parse(Option("room", "40")),
        };
    }

    private static IEnumerable<string[]> Bars(string[] words) =>
        string.Join(' ', words)
            .Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries));

    private void Play(MidiFile file, Part part, List<string[]> bars, Section section, double start)
    {
        // A part shorter than its section repeats: one bar of accompaniment serves all chords.
        for (var bar = 0; bar < section.Length; bar++)
        {
            var signs = bars[bar % bars.Count];
            for (var i = 0; i < signs.Length; i++)
            {
                if (signs[i] is "." or "-")
                    continue;
                var held = 1;
                while (i + held < signs.Length && signs[i + held] == "-")
                    held++;
                var from = Swung((double)i / signs.Length * _beats);
                var to = Swung((double)(i + held) / signs.Length * _beats);
                if (i + held == signs.Length && bars.Count == section.Length)
                    to += HeldOver(bars, bar + 1);
                var chords = section.Chords.Count == 0 ? [] : section.Chords[bar % section.Chords.Count];
                var chord = chords.Length == 0 ? null : chords[i * chords.Length / signs.Length];
                // The strength varies a little like that of a real player, but in the same way in every pass.
                var hand = (bar * 5 + i * 3) % 7 - 3;
                Strike(file, part, signs[i], hand, chord, start + bar * _beats + from, to - from);
            }
        }
    }

    /// <summary>Returns for how many beats a note is held by the "-" at the start of the following bars.</summary>
    private double HeldOver(List<string[]> bars, int next)
    {
        var beats = 0.0;
        for (; next < bars.Count; next++)
        {
            var share = bars[next].TakeWhile(sign => sign == "-").Count() / (double)bars[next].Length;
            beats += share * _beats;
            if (share < 1)
                break;
        }
        return beats;
    }

    private void Strike(MidiFile file, Part part, string sign, int hand, Chord? chord, double beat, double beats)
    {
        var strength = part.Strength + hand + (sign.Contains('!') ? 18 : 0) - (sign.Contains('?') ? 22 : 0);
        // The first note of a bar is stronger, and notes between the pulses are weaker.
        var place = beat % _beats;
        strength +=
            place == 0 ? 6
            : place % _pulse == 0 ? 0
            : -7;
        sign = sign.Trim('!', '?');
        var keys =
            part.Drums ? sign.Select(drum => Instruments.Drums[drum])
            : char.IsDigit(sign[0]) ? ChordKeys(part, chord!, sign)
            : sign.Split('+').Select(Note.Key);
        foreach (var key in keys)
            file.Note(
                part.Channel,
                part.Drums ? key : key + _shift,
                Math.Clamp(strength, 1, 127),
                beat,
                beats * part.Touch
            );
    }

    // "135" strikes three notes of the chord; a following ' or , puts the note an octave higher or lower.
    private static IEnumerable<int> ChordKeys(Part part, Chord chord, string sign)
    {
        for (var i = 0; i < sign.Length; i++)
        {
            if (!char.IsDigit(sign[i]))
                continue;
            var octave =
                i + 1 < sign.Length
                    ? sign[i + 1] switch
                    {
                        '\'' => 12,
                        ',' => -12,
                        _ => 0,
                    }
                    : 0;
            yield return chord.Key(sign[i], part.Middle) + octave;
        }
    }

    // Delays notes between the beats by the swing, which is a share of half a beat.
    private double Swung(double beat)
    {
        var part = beat % 1;
        return beat - part + (part <= 0.5 ? part * (1 + _swing) : 1 - (1 - part) * (1 - _swing));
    }
}

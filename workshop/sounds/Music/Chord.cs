using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Music;

/// <summary>A chord by name, as "C", "F#m7" or "Bbmaj7", for accompaniments that follow the harmony.</summary>
public sealed class Chord
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7, 12],
        ["m"] = [0, 3, 7, 12],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["dim"] = [0, 3, 6, 9],
        ["aug"] = [0, 4, 8, 12],
        ["sus"] = [0, 5, 7, 12],
    };

    private readonly int _root;
    private readonly int[] _steps;

    public Chord(string name)
    {
        var letters = name.Length > 1 && name[1] is '#' or 'b' ? 2 : 1;
        _root = Note.Key(name[..letters] + "0") % 12;
        _steps = Kinds[name[letters..]];
    }

    /// <summary>Returns the key of the degree "1", "3", "5" or "7", within the octave around a middle key.</summary>
    public int Key(char degree, int middle)
    {
        var wanted = _root + _steps["1357".IndexOf(degree)];
        var lowest = middle - 6;
        return lowest + (wanted - lowest % 12 + 24) % 12;
    }
}

/*
 * Turns a script of input into events posted at set frames. The constructor parses all lines
 * before anything plays, so one malformed line stops the whole script with a StartFailure, and
 * then sorts the steps by frame. Play moves a cursor forward through that list and posts each step
 * once; there is no way to rewind.
 */
using System.Globalization;
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Touches and keys from a file, one a line: "frame finger down|move|up x y" or "frame key NAME down|up". The first
/// frame is number 1.
/// </summary>
internal sealed class TouchScript
{
    private readonly List<(int Frame, InputEvent Touch)> _steps = [];
    private int _next;

    /// <summary>Positions are shares of the picture's width and height, from its lower left corner.</summary>
    public TouchScript(IEnumerable<string> lines)
    {
        var number = 0;
        foreach (var line in lines)
        {
            // Blank lines count too, so the number in the error message matches the line in the
            // file.
            number++;
            if (!string.IsNullOrWhiteSpace(line))
            {
                _steps.Add(Parse(line) ?? throw new StartFailure(Explain(number, line)));
            }
        }

        // Stable sort: events of one frame keep their order.
        _steps = [.. _steps.OrderBy(static step => step.Frame)];
    }

    public static TouchScript Read(string file)
    {
        try
        {
            // ReadLines reads lazily, but the constructor consumes it fully inside this try, so a
            // failure halfway through is caught as well.
            return new TouchScript(File.ReadLines(file));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new StartFailure($"The touches in {file} cannot be read: {exception.Message}");
        }
    }

    /// <summary>Plays all events that are due by that frame.</summary>
    public void Play(int frame)
    {
        while (_next < _steps.Count && _steps[_next].Frame <= frame)
        {
            var touch = _steps[_next++].Touch;
            // Shares become pixels only now, with the screen size at this moment: 0.5 of a width
            // of 1080 gives 540.
            Input.Post(touch with { Position = touch.Position * new Vector2(Screen.Width, Screen.Height) });
        }
    }

    private static (int, InputEvent)? Parse(string line)
    {
        var words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        var input = words switch
        {
            [_, "key", var key, "down"] => KeyEvent(InputKind.KeyDown, key),
            [_, "key", var key, "up"] => KeyEvent(InputKind.KeyUp, key),
            [_, var finger, "down", var x, var y] => FingerEvent(InputKind.FingerDown, finger, x, y),
            [_, var finger, "move", var x, var y] => FingerEvent(InputKind.FingerMove, finger, x, y),
            [_, var finger, "up", var x, var y] => FingerEvent(InputKind.FingerUp, finger, x, y),
            _ => null,
        };
        // The frame is checked here for both forms; a word that is no count makes the line
        // invalid.
        return input is { } known && Count(words[0]) is { } frame ? (frame, known) : null;
    }

    private static InputEvent? KeyEvent(InputKind kind, string word)
    {
        // Enum names cannot start with a digit, so "7" is looked up as "Digit7".
        var name = word is [>= '0' and <= '9'] ? "Digit" + word : word;
        // Enum.TryParse also accepts numbers and comma-separated lists; the first two checks
        // refuse "65" and "A,B".
        return
            char.IsAsciiLetter(name[0])
            && !name.Contains(',')
            && Enum.TryParse<Key>(name, ignoreCase: true, out var key)
            ? new InputEvent(kind, (long)key)
            : null;
    }

    private static InputEvent? FingerEvent(InputKind kind, string finger, string x, string y) =>
        (Count(finger), Share(x), Share(y)) is ({ } number, { } across, { } up)
            ? new InputEvent(kind, number, new Vector2(across, up))
            : null;

    /// <summary>
    /// NumberStyles.None permits digits only, so "-1" and "+1" give null, as does a number too
    /// large for an int.
    /// </summary>
    private static int? Count(string word) =>
        int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out var count) ? count : null;

    /// <summary>
    /// The range check also refuses NaN, which fails both comparisons.
    /// </summary>
    private static float? Share(string word) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var share) && share is >= 0 and <= 1
            ? share
            : null;

    private static string Explain(int number, string line) =>
        $"Line {number} of the touches wants \"frame finger down|move|up x y\" with x and y from 0 to 1, or \"frame key NAME down|up\", not \"{line}\".";
}

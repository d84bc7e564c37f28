using System.Globalization;
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Touches from a file, one a line: "frame finger down|move|up x y". The first frame is number 1.</summary>
internal sealed class TouchScript
{
    private readonly List<(int Frame, InputEvent Touch)> _steps = [];
    private int _next;

    /// <summary>Places are shares of the window, counted from the lower left.</summary>
    public TouchScript(IEnumerable<string> lines)
    {
        var number = 0;
        foreach (var line in lines)
        {
            number++;
            if (!string.IsNullOrWhiteSpace(line))
            {
                _steps.Add(Parse(line) ?? throw new StartFailure(Explain(number, line)));
            }
        }

        // Stable: what shares a frame keeps its order.
        _steps = [.. _steps.OrderBy(static step => step.Frame)];
    }

    public static TouchScript Read(string file)
    {
        try
        {
            return new TouchScript(File.ReadLines(file));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new StartFailure($"The touches in {file} cannot be read: {exception.Message}");
        }
    }

    /// <summary>Does all that is due by that frame.</summary>
    public void Play(int frame)
    {
        while (_next < _steps.Count && _steps[_next].Frame <= frame)
        {
            var touch = _steps[_next++].Touch;
            Input.Post(touch with { Position = touch.Position * new Vector2(Screen.Width, Screen.Height) });
        }
    }

    private static (int, InputEvent)? Parse(string line)
    {
        var words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        InputKind? kind =
            words.Length != 5
                ? null
                : words[2] switch
                {
                    "down" => InputKind.FingerDown,
                    "move" => InputKind.FingerMove,
                    "up" => InputKind.FingerUp,
                    _ => null,
                };
        return
            kind is { } known
            && int.TryParse(words[0], NumberStyles.None, CultureInfo.InvariantCulture, out var frame)
            && int.TryParse(words[1], NumberStyles.None, CultureInfo.InvariantCulture, out var finger)
            && Share(words[3]) is { } x
            && Share(words[4]) is { } y
            ? (frame, new InputEvent(known, finger, new Vector2(x, y)))
            : null;
    }

    private static float? Share(string word) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var share) && share is >= 0 and <= 1
            ? share
            : null;

    private static string Explain(int number, string line) =>
        $"Line {number} of the touches wants \"frame finger down|move|up x y\" with x and y from 0 to 1, not \"{line}\".";
}

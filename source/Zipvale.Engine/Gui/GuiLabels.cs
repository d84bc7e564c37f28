using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Caches the labels of the previous pass: measuring a long log again takes longer than a frame.</summary>
internal sealed class GuiLabels
{
    private Dictionary<(string, GuiStyle, float), (string, Vector2)> _now = [];
    private Dictionary<(string, GuiStyle, float), (string, Vector2)> _before = [];

    /// <summary>The text, broken into lines where it is wider than the room, and its size.</summary>
    public (string Lines, Vector2 Size) Fit(string text, GuiStyle style, float room)
    {
        var key = (text, style, room);
        return _now[key] = _before.TryGetValue(key, out var known) ? known : Measure(text, style, room);
    }

    public void EndPass()
    {
        (_before, _now) = (_now, _before);
        _now.Clear();
    }

    private static (string, Vector2) Measure(string text, GuiStyle style, float room)
    {
        var size = GuiPicture.SizeOf(text, style);
        if (size.X <= room)
        {
            return (text, size);
        }

        var lines = GuiPicture.Wrap(text, style, room - 2 * style.Padding);
        return (lines, GuiPicture.SizeOf(lines, style));
    }
}

/*
 * Moves an index around an array of sprites and shows the sprite found there, wrapping at both
 * ends.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Steps an image through a ring of sprites.</summary>
public sealed class SpriteSwapper : Component
{
    internal CanvasImage? _image;
    internal Sprite?[] _sprites = [];
    internal int _index;

    public void Next() => Step(1);

    public void Previous() => Step(-1);

    public void UpdateImage() => UpdateImage(_image, _sprites, _index);

    public static void UpdateImage(CanvasImage? image, Sprite?[]? sprites, int index)
    {
        // An index out of range or an empty slot leaves the old picture, although Step has already
        // moved on.
        if (image != null && sprites?.ElementAtOrDefault(index).OrNull() is { } sprite)
        {
            image.Sprite = sprite;
        }
    }

    /// <summary>The remainder, never negative.</summary>
    public static int Modulo(int x, int n) => n == 0 ? x : (x % n + n) % n;

    private void Step(int step)
    {
        // With three sprites, a step back from 0 gives (-1 % 3 + 3) % 3 = 2, the last one.
        _index = Modulo(_index + step, _sprites.Length);
        UpdateImage();
    }
}

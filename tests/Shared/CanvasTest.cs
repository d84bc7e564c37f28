using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Tests;

/// <summary>A world with one overlay canvas, on which a unit is a pixel of the screen.</summary>
public abstract class CanvasTest : WorldTest
{
    protected CanvasTest()
    {
        Root = (RectTransform)new SceneObject("Canvas", typeof(RectTransform)).Transform;
        Root.AddComponent<Canvas>(static canvas => canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay);
    }

    protected RectTransform Root { get; }

    /// <summary>Creates a rectangle whose lower left corner is at x and y in its parent (the canvas if null).</summary>
    protected RectTransform Box(
        float x = 0,
        float y = 0,
        float width = 100,
        float height = 100,
        Component? parent = null
    )
    {
        var box = (RectTransform)
            new SceneObject("Box", parent != null ? parent.Transform : Root, typeof(RectTransform)).Transform;
        box.SetAnchors(Vector2.Zero, Vector2.Zero);
        box.SetOffsets(new Vector2(x, y), new Vector2(x + width, y + height));
        return box;
    }

    /// <summary>A control on a white box of 100 by 100.</summary>
    protected T Control<T>(float x = 0, float y = 0, Component? parent = null, Action<T>? author = null)
        where T : Selectable, new()
    {
        var image = Box(x, y, parent: parent).AddComponent<CanvasImage>();
        return image.AddComponent<T>(control =>
        {
            control.TargetGraphic = image;
            author?.Invoke(control);
        });
    }

    /// <summary>Plays steps such as "down 50 50, move 60 50, up 60 50, key Enter", with a frame after each.</summary>
    protected static void Act(string script)
    {
        foreach (var words in script.Split(", ").Select(static step => step.Split(' ')))
        {
            var numbers = words
                .Skip(1)
                .Select(static word => float.TryParse(word, out var number) ? number : 0)
                .ToArray();
            var (x, y, finger) = (numbers[0], numbers.ElementAtOrDefault(1), (int)numbers.ElementAtOrDefault(2));
            Action step = words[0] switch
            {
                "down" => () => FingerDown(x, y, finger),
                "move" => () => FingerMove(x, y, finger),
                "up" => () => FingerUp(x, y, finger),
                "cancel" => () => Input.Post(new InputEvent(InputKind.FingerCancel, finger, new Vector2(x, y))),
                "tap" => () => Act($"down {x} {y}, up {x} {y}"),
                "hover" => () => MoveMouse(x, y),
                "press" => () => PressMouse(x, y),
                "release" => () => ReleaseMouse(x, y),
                "wheel" => () => TurnWheel(x),
                "key" => () => Hit(Enum.Parse<Key>(words[1])),
                _ => throw new ArgumentException($"There is no step {words[0]}.", nameof(script)),
            };
            step();
            Frame(1 / 60f);
        }
    }

    private static void Hit(Key key)
    {
        KeyDown(key);
        Frame(1 / 60f);
        KeyUp(key);
    }
}

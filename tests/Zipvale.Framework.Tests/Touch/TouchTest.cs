/*
 * Gives touch tests a fixed world: an orthographic camera registered with the touch manager, flat
 * boxes, and handlers that write what they hear into one shared list. A derived test places boxes,
 * attaches handlers and then moves fingers. Each finger helper also runs a frame, so the effects
 * of one action are in the list before the next begins. Reading through TakeRecorded empties the
 * list, which lets a test check one step at a time.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Touch;

/// <summary>A test with flat boxes. Their positions are in pixels from the lower left of the screen.</summary>
public abstract class TouchTest : WorldTest
{
    protected TouchTest()
    {
        Camera = new SceneObject("Camera").AddComponent<Camera>(static camera =>
        {
            camera.IsOrthographic = true;
            // The view reaches 360 above and below its centre at (640, 360), so y = 0 is the lower
            // edge and world units match pixels.
            camera.OrthographicSize = 360;
            camera.Near = 0;
        });
        Camera.Transform.Position = new Vector3(640, 360, -100);
        TouchManager.Instance.AddCamera(Camera);
    }

    protected Camera Camera { get; }

    protected List<string> Recorded { get; } = [];

    /// <summary>A box 100 wide and high.</summary>
    protected static SceneObject Box(string name, float x, float y = 100, float z = 0)
    {
        var box = new SceneObject(name);
        // The default y of 100 is also that of the finger helpers, so a finger at the same x meets
        // the box.
        box.Transform.Position = new Vector3(x, y, z);
        box.AddComponent<BoxCollider>(static collider => collider.Size = new Vector3(100, 100, 0));
        return box;
    }

    protected TouchHandlerBehaviour Handler(
        SceneObject box,
        TouchPriority priority,
        bool swallows,
        bool multiple = true
    )
    {
        var handler = box.AddComponent<TouchHandlerBehaviour>(handler =>
        {
            handler._handler.Priority = priority;
            handler._handler.SwallowsTouches = swallows;
            handler._handler.HandleMultipleTouch = multiple;
            // An entry looks like "A began 0", with the finger's ID last.
            handler.TouchStarted += (_, touch) => Recorded.Add($"{box.Name} began {touch.FingerId}");
            handler.TouchMoved += (_, touch) => Recorded.Add($"{box.Name} moved {touch.FingerId}");
            handler.TouchEnded += (_, touch) => Recorded.Add($"{box.Name} ended {touch.FingerId}");
            handler.TouchCancelled += (_, touch) => Recorded.Add($"{box.Name} cancelled {touch.FingerId}");
        });
        return handler;
    }

    /// <summary>The touches recorded since the last read.</summary>
    protected string TakeRecorded()
    {
        var recorded = string.Join(", ", Recorded);
        Recorded.Clear();
        return recorded;
    }

    protected static void Down(float x, float y = 100, int finger = 0)
    {
        FingerDown(x, y, finger);
        Frame();
    }

    protected static void Move(float x, float y = 100, int finger = 0)
    {
        FingerMove(x, y, finger);
        Frame();
    }

    protected static void Up(float x, float y = 100, int finger = 0)
    {
        FingerUp(x, y, finger);
        Frame();
    }
}

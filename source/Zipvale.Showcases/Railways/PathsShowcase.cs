/*
 * Builds a closed railway on a board: five draggable knobs mark the corners, and one "Loop" object
 * carries the path, the railway that bends and draws it, and the trains that ride it. Those three
 * work together as siblings on that object, so they must stay on it. Dragging a knob reaches the
 * railway through the knob's Moved event, while the two buttons go through PauseManager.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>A toy railway whose corners can be dragged while trains ride it; the pause stops all trains.</summary>
[SceneName("Showcase/Paths", About = "a railway to be bent with the fingers, with trains that freeze together")]
internal sealed class PathsShowcase : SceneRecipe
{
    /// <summary>
    /// The loop joins the corners in this order and runs from the last back to the first, so
    /// swapping two entries can make the track cross itself.
    /// </summary>
    private static readonly Vector2[] s_corners =
    [
        new(-400, -60),
        new(-190, 210),
        new(60, 30),
        new(390, 170),
        new(300, -210),
    ];

    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        var board = ScreenParts.AddGroup(null, "Board");
        ScreenParts.AddMenuGround(board);

        var loop = ScreenParts.AddGroup(board, "Loop", z: 100);
        var knobs = Array.ConvertAll(s_corners, corner => AddKnob(board, corner));
        loop.AddComponent<BezierPath>(static path =>
            (path.CurveDefinition, path.SegmentCount) = (CurveDefinition.Segment, 160)
        );
        // ToyRailway reads the knobs in its Start, so they are handed over while the component is
        // being added.
        loop.AddComponent<ToyRailway>(railway => railway._knobs = knobs);
        loop.AddComponent<ToyTraffic>();

        var pause = ScreenParts.AddButton<UIButton>(board, "Pause", -590, 300);
        var play = ScreenParts.AddButton<UIButton>(board, "Play", -570, 290, scale: 0.6f);
        play.SceneObject.SetActive(false);
        pause.ButtonFiredResponse += () => SetPaused(true);
        play.ButtonFiredResponse += () => SetPaused(false);

        // Shows just the button for the opposite action after the change. The cast gives the two
        // method groups a delegate type, so that the chosen one can be called on the spot.
        void SetPaused(bool isPaused)
        {
            (isPaused ? PauseManager.Instance.Pause : (Action)PauseManager.Instance.Resume)();
            pause.SceneObject.SetActive(!isPaused);
            play.SceneObject.SetActive(isPaused);
        }
    }

    private static DraggedKnob AddKnob(Transform board, Vector2 corner)
    {
        var knob = ScreenParts.AddSprite(board, "Panels", "SliderKnob_Up", corner.X, corner.Y, 90, 0.8f);
        knob.AddComponent<BoxCollider>(static box => box.Size = new Vector3(150, 150, 0));
        return knob.AddComponent<DraggedKnob>();
    }
}

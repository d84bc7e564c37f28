using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// An event system whose drag threshold is derived from a distance in inches and the size of the canvas camera's view;
/// it is shorter than that distance.
/// </summary>
public class TUIEventSystem : EventSystem
{
    /// <summary>The canvas whose camera determines the scale.</summary>
    internal Canvas? _canvas;
    internal float _thresholdInches = 0.5f;

    protected override void Start()
    {
        base.Start();
        SetPhysicalDragThreshold(_canvas, _thresholdInches);
        if (Current != null)
        {
            Zazoriv.Log(Current.Name);
        }
    }

    public void SetPhysicalDragThreshold(Canvas? canvas, float thresholdInches)
    {
        if (canvas != null && canvas.RenderCamera != null)
        {
            DragThreshold = InchesToPixels(canvas.RenderCamera.OrthographicSize, thresholdInches);
        }
    }

    public static int InchesToPixels(float orthographicSize, float inches) =>
        (int)(orthographicSize * inches / (Screen.Height / Screen.Dpi));

    /// <summary>Selects an object, or nothing, in the current event system if there is one.</summary>
    public static void SetSelectedObject(SceneObject? selected) => Current.OrNull()?.Select(selected);
}

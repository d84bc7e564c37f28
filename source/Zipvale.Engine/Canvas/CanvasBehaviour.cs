namespace Zipvale.Engine;

/// <summary>A component of an object with a <see cref="Engine.RectTransform"/>.</summary>
public abstract class CanvasBehaviour : Component
{
    public RectTransform RectTransform =>
        Transform as RectTransform
        ?? throw new InvalidOperationException($"{this} needs an object with a RectTransform.");

    /// <summary>The nearest canvas at or above the object.</summary>
    public Canvas? Canvas => SceneObject.GetComponentInParent<Canvas>();

    /// <summary>Called when the rectangle's size or pivot has changed; only while the component is active.</summary>
    protected virtual void OnResized() { }

    /// <summary>Requests a layout pass before the next frame is drawn, if any layout depends on this object.</summary>
    protected void MarkLayoutChanged()
    {
        if (IsActiveAndEnabled)
        {
            CanvasLayout.MarkMeasured(RectTransform);
        }
    }

    /// <summary>Sets a field on which the layout depends; a changed value requests a layout pass.</summary>
    protected void SetForLayout<T>(ref T field, T value)
    {
        if (Replace(ref field, value))
        {
            MarkLayoutChanged();
        }
    }

    /// <summary>Sets a field that affects only the drawing; a changed value marks the canvases as changed.</summary>
    private protected static void SetForDrawing<T>(ref T field, T value)
    {
        if (Replace(ref field, value))
        {
            Canvas.MarkChanged();
        }
    }

    /// <summary>Sets a field; returns false when it already had the value.</summary>
    protected static bool Replace<T>(ref T field, T value)
    {
        var isNew = !EqualityComparer<T>.Default.Equals(field, value);
        field = value;
        return isNew;
    }

    internal void NotifyResized()
    {
        try
        {
            OnResized();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }
}

namespace Zipvale.Engine;

/// <summary>
/// Gives the canvas on its object a fixed height in units, whatever the window's size, and the view's aspect ratio.
/// </summary>
[Requires(typeof(Canvas))]
public sealed class CanvasScaler : CanvasBehaviour
{
    public float Height { get; set; } = 768;

    protected override void OnActivated()
    {
        base.OnActivated();
        Canvas!.Fit();
    }
}

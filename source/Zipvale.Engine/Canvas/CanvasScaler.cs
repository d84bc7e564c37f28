namespace Zipvale.Engine;

/// <summary>Makes the canvas beside it a fixed number of units high in every window, and as wide as its view.</summary>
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

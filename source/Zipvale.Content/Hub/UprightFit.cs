using Zipvale.Engine;

namespace Zipvale.Content.Hub;

/// <summary>Lets a camera and its canvas show at least 768 by 1024 units on any upright screen.</summary>
internal sealed class UprightFit : Component
{
    internal Camera _camera = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        var height = MathF.Max(1024, 768f * Screen.Height / Screen.Width);
        (_camera.OrthographicSize, GetComponent<CanvasScaler>()!.Height) = (height / 2, height);
    }
}

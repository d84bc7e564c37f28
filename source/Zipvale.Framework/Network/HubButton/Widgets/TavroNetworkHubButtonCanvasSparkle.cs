using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The flash of a hub button on a canvas.</summary>
public class TavroNetworkHubButtonCanvasSparkle : TavroNetworkHubButtonUISparkle
{
    internal CanvasImage? _imageRenderer;

    protected override Material? RendererMaterial
    {
        get => _imageRenderer.OrNull()?.Material;
        set => _imageRenderer.OrNull()?.Material = value;
    }
}

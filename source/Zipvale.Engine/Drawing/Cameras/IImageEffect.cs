namespace Zipvale.Engine;

/// <summary>
/// A post-processing effect: a component beside a camera that receives the picture after the camera has drawn, and
/// writes its replacement. An effect that writes nothing leaves the picture unchanged.
/// </summary>
public interface IImageEffect
{
    void Apply(RenderTexture source, RenderTexture destination);
}

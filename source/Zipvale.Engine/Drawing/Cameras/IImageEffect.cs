namespace Zipvale.Engine;

/// <summary>
/// A post-processing effect: a component on a camera's object. It receives the picture after the camera has drawn, and
/// writes a new one. An effect that writes nothing leaves the picture unchanged.
/// </summary>
public interface IImageEffect
{
    void Apply(RenderTexture source, RenderTexture destination);
}

namespace Zipvale.Engine;

/// <summary>
/// A component beside a camera that gets the picture as it stands after the camera has drawn, and writes what is to stand
/// in its place. An effect that writes nothing leaves the picture alone.
/// </summary>
public interface IImageEffect
{
    void Apply(RenderTexture source, RenderTexture destination);
}

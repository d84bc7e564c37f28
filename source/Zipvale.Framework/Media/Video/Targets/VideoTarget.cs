using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Where a <see cref="TavroVideoPlayer"/> sends its picture. It adopts the picture's aspect ratio at the first frame.
/// </summary>
public abstract class VideoTarget : Component
{
    /// <summary>Makes the player set up its output again.</summary>
    public event Action<VideoTarget>? Modified;

    /// <summary>That of the last resize.</summary>
    public ScalingMode AspectRatio { get; private set; }

    /// <summary>The picture's size at the last resize.</summary>
    public Vector2 Size { get; private set; }

    public abstract VideoRenderMode RenderMode { get; }

    public virtual void Resize(Vector2 sourceSize, ScalingMode aspectRatio)
    {
        (AspectRatio, Size) = (aspectRatio, sourceSize);
        if (ScalingMethods.GetMethod(aspectRatio) is { } scale)
        {
            SetScaledSize(scale(sourceSize, GetTargetSize()));
        }
    }

    public abstract Vector2 GetTargetSize();

    public abstract void SetScaledSize(Vector2 size);

    public void NotifyModified() => Modified?.Invoke(this);
}

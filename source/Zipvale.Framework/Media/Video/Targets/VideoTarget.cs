using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Where a <see cref="TavroVideoPlayer"/> sends its picture. The target is resized at the first frame, by the scaling
/// mode of the video.
/// </summary>
public abstract class VideoTarget : Component
{
    /// <summary>Raised after a change, so that the player sets up its output again.</summary>
    public event Action<VideoTarget>? Modified;

    /// <summary>The scaling mode of the last resize.</summary>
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

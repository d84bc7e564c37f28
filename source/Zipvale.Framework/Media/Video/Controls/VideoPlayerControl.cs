using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A control on a video, which fades in and out.</summary>
public class VideoPlayerControl : Component
{
    internal GraphicFader? _graphicFader;

    /// <summary>Sets whether the control is shown, as <see cref="SetEnabled"/> does.</summary>
    public new bool IsEnabled
    {
        set => SetEnabled(value);
    }

    /// <summary>Shows or hides the control; the component itself stays switched on.</summary>
    public void SetEnabled(bool isEnabled)
    {
        if (isEnabled)
        {
            _graphicFader.OrNull()?.FadeIn();
        }
        else
        {
            _graphicFader.OrNull()?.FadeOut();
        }
    }
}

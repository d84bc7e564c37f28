using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A grey picture that is shown in the style's colours.</summary>
public sealed class TUIGrayscaleImage : TUIImage, ITUIStylable
{
    public TUIStyleResource? Style
    {
        set => SetStyle(value);
    }

    public void SetStyle(TUIStyleResource? style)
    {
        if (style != null && style.GrayscaleMaterial != null)
        {
            Material = style.GrayscaleMaterial;
        }
    }
}

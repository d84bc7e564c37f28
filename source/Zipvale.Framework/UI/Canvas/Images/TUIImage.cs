using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The canvas kit's image.</summary>
public class TUIImage : CanvasImage, ITUIElement
{
    /// <summary>Shows the whole texture; null changes nothing.</summary>
    public void SetTexture(Texture? texture)
    {
        if (texture != null)
        {
            Sprite = new Sprite(texture);
        }
    }
}

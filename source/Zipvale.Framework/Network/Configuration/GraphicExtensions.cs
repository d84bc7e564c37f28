using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class GraphicExtensions
{
    /// <summary>Returns a sprite of the whole texture, with one pixel per unit and the pivot at the centre.</summary>
    public static Sprite SpriteFromTexture(this Texture2D texture) =>
        new(texture, new Rect(0, 0, texture.Width, texture.Height), new Vector2(0.5f), 1);
}

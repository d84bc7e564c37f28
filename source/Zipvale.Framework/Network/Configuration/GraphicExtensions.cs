using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class GraphicExtensions
{
    /// <summary>The whole texture, one pixel a unit, around its centre.</summary>
    public static Sprite SpriteFromTexture(this Texture2D texture) =>
        new(texture, new Rect(0, 0, texture.Width, texture.Height), new Vector2(0.5f), 1);
}

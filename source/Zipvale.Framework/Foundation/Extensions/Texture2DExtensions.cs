using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class Texture2DExtensions
{
    /// <summary>A sprite of the whole texture, with its pivot at the centre.</summary>
    public static Sprite ToSprite(this Texture2D self)
    {
        ArgumentNullException.ThrowIfNull(self.OrNull(), nameof(self));
        return new Sprite(self, new Rect(0, 0, self.Width, self.Height), new Vector2(0.5f));
    }
}

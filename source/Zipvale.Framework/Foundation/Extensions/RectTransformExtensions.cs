/*
 * Assigns a RectTransform's size, after throwing ArgumentNullException when `OrNull` yields null
 * for it.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class RectTransformExtensions
{
    public static void SetSizeWithCurrentAnchors(this RectTransform self, Vector2 size)
    {
        ArgumentNullException.ThrowIfNull(self.OrNull(), nameof(self));
        self.Size = size;
    }
}

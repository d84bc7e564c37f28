using Zipvale.Engine;

namespace Zipvale.Framework;

public static class ObjectExtensions
{
    /// <summary>The object is destroyed at the end of the frame.</summary>
    public static void Destroy(this EngineObject self)
    {
        ArgumentNullException.ThrowIfNull(self.OrNull(), nameof(self));
        EngineObject.Destroy(self);
    }
}

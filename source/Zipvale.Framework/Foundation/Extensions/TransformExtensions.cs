using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class TransformExtensions
{
    /// <summary>Resets the local position, rotation and scale.</summary>
    public static void SetIdentity(this Transform self)
    {
        ArgumentNullException.ThrowIfNull(self.OrNull(), nameof(self));
        self.LocalScale = Vector3.One;
        self.LocalPosition = Vector3.Zero;
        self.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Moves the object under a new parent and resets its local transform.</summary>
    public static void AttachTo(this Transform self, Transform parent)
    {
        self.SetParent(parent, keepWorldPlacement: false);
        self.SetIdentity();
    }
}

using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class TransformExtensions
{
    /// <summary>Puts the object where its parent is: no offset, no turn, no change of size.</summary>
    public static void SetIdentity(this Transform self)
    {
        ArgumentNullException.ThrowIfNull(self.OrNull(), nameof(self));
        self.LocalScale = Vector3.One;
        self.LocalPosition = Vector3.Zero;
        self.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Hangs the object under a new parent, exactly where that is.</summary>
    public static void AttachTo(this Transform self, Transform parent)
    {
        self.SetParent(parent, keepWorldPlacement: false);
        self.SetIdentity();
    }
}

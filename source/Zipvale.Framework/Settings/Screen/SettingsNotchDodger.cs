using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Has no effect any more, and removes itself from the objects that still have it. Kept for other games.
/// </summary>
public sealed class SettingsNotchDodger : Component
{
    protected override void OnCreate()
    {
        base.OnCreate();
        Destroy(this);
    }
}

using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Has no effect any more, and removes itself from the templates that still carry it. Kept for other games.
/// </summary>
public sealed class SettingsNotchDodger : Component
{
    protected override void OnCreate()
    {
        base.OnCreate();
        Destroy(this);
    }
}

using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Makes the event system on its object begin with nothing selected. Kept for other games.</summary>
public sealed class InitializeFirstSelected : Component
{
    protected override void OnCreate()
    {
        base.OnCreate();
        if (GetComponent<EventSystem>() is { } eventSystem)
        {
            eventSystem.FirstSelected = null;
            eventSystem.Select(null);
        }
    }
}

using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Marks a tester's device, and is hidden on any other.</summary>
public sealed class InternalDeviceText : Component
{
    internal TUIText? _text;

    protected override void OnCreate()
    {
        base.OnCreate();
        var isInternal = !Application.IsEditor && DynamicConfiguration.IsDeviceAuthenticated();
        _text.OrNull()?.SetValue(isInternal ? "This is an internal device" : "");
        SceneObject.SetActive(isInternal);
    }
}

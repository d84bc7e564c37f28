using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows that this is a tester's device. On any other device, the text is hidden.</summary>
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

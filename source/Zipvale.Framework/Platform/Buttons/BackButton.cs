using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The device's back key; Escape on a keyboard.</summary>
public sealed class BackButton : Component, IHardwareButton
{
    public event Action? Pressed;
    public event Action? Released;

    public static BackButton Create() => new SceneObject("BackButton").AddComponent<BackButton>();

    public void Press()
    {
        if (IsEnabled)
        {
            Listeners.Notify(Pressed);
        }
    }

    public void Release()
    {
        if (IsEnabled)
        {
            Listeners.Notify(Released);
        }
    }

    protected override void Update()
    {
        base.Update();
        if (Input.KeyWentDown(Key.Escape))
        {
            Press();
        }
        else if (Input.KeyWentUp(Key.Escape))
        {
            Release();
        }
    }
}

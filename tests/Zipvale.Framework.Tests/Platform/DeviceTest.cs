/*
 * Starts the permission, hardware and platform modules on a simulated screen and gives derived
 * tests access to their services. The input helpers hold a finger or key for one frame and let two
 * more pass after its release, so the interface has reacted when a test goes on to its checks.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Platform;

/// <summary>A test with the device's services. Its screen is 768 pixels high, so a pixel is a layout unit.</summary>
public abstract class DeviceTest : WorldTest
{
    protected DeviceTest()
    {
        Screen.Resize(1366, 768);
        Start<PermissionsInitializer>();
        Start<HardwareInitializer>();
        Start<PlatformsInitializer>();
    }

    protected static IHardwareService Hardware => CoreServices.Get<IHardwareService>()!;

    protected static AndroidPlatformService Platform => (AndroidPlatformService)CoreServices.Get<IPlatformService>()!;

    /// <summary>
    /// Empty texts are left out, so an empty result means that no words are on screen.
    /// </summary>
    protected static string[] ShownTexts =>
        [.. Scenes.FindComponents<CanvasText>().Select(static text => text.Text).Where(static text => text.Length > 0)];

    /// <summary>Starts a module, and returns whether it reported success.</summary>
    protected static bool Start<T>()
        where T : ModuleInitializer, new()
    {
        var initializer = DataAsset.Create<T>();
        initializer.Initialize();
        return initializer.IsInitialized;
    }

    protected static void Tap(string label)
    {
        // Single throws unless exactly one text bears the label, so a tap also proves that it is
        // shown once.
        var place = Scenes.FindComponents<CanvasText>().Single(text => text.Text == label).Transform.Position;
        Tap(place.X, place.Y);
    }

    protected static void Tap(float x, float y)
    {
        FingerDown(x, y);
        Frame();
        FingerUp(x, y);
        Frames(2);
    }

    protected static void PressEscape()
    {
        KeyDown(Key.Escape);
        Frame();
        KeyUp(Key.Escape);
        Frames(2);
    }
}

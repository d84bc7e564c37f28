/*
 * Checks which event system receives input as controllers register, are destroyed or are
 * deactivated. The constructor sets a default system that does not register itself, and each test
 * adds named ones through Make. The handler should leave just one event system active: that of the
 * latest registered controller still alive, or else the default.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.UI;

public sealed class InputSystemHandlerTests : WorldTest
{
    private readonly TUIEventSystemController _default;

    public InputSystemHandlerTests() =>
        InputSystemHandler.RegisterDefaultSystem(_default = Make("Default", registers: false));

    [Fact]
    public void InputReturnsToTheLatestSystemThatStillLives()
    {
        var (screen, gate, dialog) = (Make("Screen"), Make("Gate"), Make("Dialog"));
        Assert.Same(dialog.EventSystem, Assert.Single(EventSystem.All));

        // Gate lies between the other two, so removing it must not change the current system.
        EngineObject.DestroyNow(gate.SceneObject);
        Assert.Equal("Dialog", InputSystemHandler.CurrentSystemId);
        EngineObject.DestroyNow(dialog.SceneObject);
        Assert.Same(screen.EventSystem, Assert.Single(EventSystem.All));

        // The first call removes Screen; the second finds only the default, which has to stay.
        InputSystemHandler.DeactivateCurrentSystem();
        InputSystemHandler.DeactivateCurrentSystem();
        Assert.Same(_default.EventSystem, Assert.Single(EventSystem.All));
    }

    [Fact]
    public void ARefusedControllerLeavesItsNamesakeRegistered()
    {
        var first = Make("Dialog");
        // The refused controller shares the ID, so its destruction must not unregister the first.
        EngineObject.DestroyNow(Make("Dialog").SceneObject);

        Assert.Contains(Logged, static line => line.Contains("Attempting to register the existing ID, Dialog,"));
        Assert.Same(first.EventSystem, Assert.Single(EventSystem.All));
    }

    private static TUIEventSystemController Make(string name, bool registers = true)
    {
        var system = new SceneObject(name).AddComponent<TUIEventSystem>();
        return system.AddComponent<TUIEventSystemController>(controller =>
            (controller.EventSystem, controller._registerOnCreate) = (system, registers)
        );
    }
}

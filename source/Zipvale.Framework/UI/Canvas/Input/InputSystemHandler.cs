using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Keeps one input system enabled: the one activated last. When it is deactivated, input returns to the one before it,
/// and in the end to the default one.
/// </summary>
public static class InputSystemHandler
{
    private static readonly Dictionary<string, IInputSystemController> s_registeredInputSystems = [];

    /// <summary>
    /// The ids of the activated systems. An id can be listed more than once, and can stay after its system was removed.
    /// </summary>
    private static readonly Stack<string> s_idStack = new();
    private static IInputSystemController? s_defaultInputSystem;

    static InputSystemHandler() =>
        Application.WorldEmptied += static () =>
        {
            s_registeredInputSystems.Clear();
            s_idStack.Clear();
            s_defaultInputSystem = null;
        };

    public static string? CurrentSystemId => s_idStack.TryPeek(out var id) ? id : null;

    private static IInputSystemController? CurrentSystem =>
        CurrentSystemId is { } id ? s_registeredInputSystems.GetValueOrDefault(id) : null;

    public static void RegisterDefaultSystem(IInputSystemController? defaultSystem)
    {
        if (defaultSystem is null || s_defaultInputSystem is not null || IsTaken(defaultSystem))
        {
            return;
        }

        CurrentSystem?.DisableInputSystem();
        s_registeredInputSystems.Add(defaultSystem.Id, defaultSystem);
        s_defaultInputSystem = defaultSystem;
        Push(defaultSystem);
    }

    public static void RegisterSystem(IInputSystemController systemController, bool activeOnRegistered)
    {
        var id = systemController.Id;
        if (string.IsNullOrEmpty(id) || IsTaken(systemController))
        {
            Zazoriv.LogError(
                $"Attempting to register the existing ID, {id}, or the existing systemcontroller is already registered."
            );
            return;
        }

        s_registeredInputSystems.Add(id, systemController);
        if (activeOnRegistered)
        {
            ActivateSystem(id);
        }
        else
        {
            systemController.DisableInputSystem();
        }
    }

    public static void ActivateSystem(string id)
    {
        if (id != CurrentSystemId && s_registeredInputSystems.TryGetValue(id, out var system))
        {
            CurrentSystem?.DisableInputSystem();
            Push(system);
        }
    }

    public static void DeactivateCurrentSystem()
    {
        if (s_idStack.Count > 0)
        {
            CurrentSystem?.DisableInputSystem();
            s_idStack.Pop();
            HandOver();
        }
    }

    public static void DisableCurrentSystemAndEnableDefault()
    {
        CurrentSystem?.DisableInputSystem();
        s_idStack.Clear();
        HandOver();
    }

    /// <summary>Does nothing when another controller is registered under the same id.</summary>
    public static void DeregisterSystem(IInputSystemController systemController)
    {
        if (ReferenceEquals(s_registeredInputSystems.GetValueOrDefault(systemController.Id), systemController))
        {
            DeregisterSystem(systemController.Id);
        }
    }

    public static void DeregisterSystem(string id)
    {
        // Remove the system first: its id may also be next on the stack, and the system must not be enabled again.
        if (!s_registeredInputSystems.Remove(id, out var system))
        {
            return;
        }

        if (ReferenceEquals(system, s_defaultInputSystem))
        {
            s_defaultInputSystem = null;
        }

        if (id == CurrentSystemId)
        {
            system.DisableInputSystem();
            HandOver();
        }
    }

    private static bool IsTaken(IInputSystemController system) =>
        s_registeredInputSystems.ContainsKey(system.Id) || s_registeredInputSystems.ContainsValue(system);

    private static void Push(IInputSystemController system)
    {
        system.EnableInputSystem();
        s_idStack.Push(system.Id);
    }

    private static void HandOver()
    {
        while (s_idStack.Count > 0 && CurrentSystem is null)
        {
            s_idStack.Pop();
        }

        if (CurrentSystem is { } system)
        {
            system.EnableInputSystem();
        }
        else if (s_defaultInputSystem is not null)
        {
            Push(s_defaultInputSystem);
        }
    }
}

namespace Zipvale.Engine;

/// <summary>Reads the input, and runs callbacks that other threads have queued.</summary>
public abstract class InputPhase;

/// <summary>Physics: notifies trigger volumes of colliders that entered or left.</summary>
public abstract class PhysicsPhase;

/// <summary>For systems that must run before all components.</summary>
public abstract class PreUpdatePhase;

/// <summary>Components step, then routines, tweens and whatever was appended.</summary>
public abstract class UpdatePhase
{
    public abstract class Components;

    public abstract class RoutineSteps;

    public abstract class TweenSteps;
}

/// <summary>After every component's update: followers, cameras, poses.</summary>
public abstract class LateUpdatePhase
{
    public abstract class Components;

    public abstract class CameraRig;

    public abstract class Canvases;

    public abstract class Poses;

    public abstract class Particles;

    public abstract class Visibility;

    public abstract class SoundPlaces;
}

/// <summary>The cameras draw in the order of their depth, then the immediate-mode windows are drawn.</summary>
public abstract class DrawPhase
{
    public abstract class Cameras;

    public abstract class ImmediateWindows;
}

/// <summary>Routines that wait for the end of the frame continue, then objects are destroyed.</summary>
public abstract class EndOfFramePhase
{
    public abstract class RoutineSteps;

    public abstract class Destruction;
}

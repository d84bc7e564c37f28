namespace Zipvale.Engine;

/// <summary>Reads what people do, and takes in what other threads have queued.</summary>
public static class InputPhase;

/// <summary>Tells trigger volumes who came and went.</summary>
public static class PhysicsPhase;

/// <summary>For systems that must run before all components.</summary>
public static class PreUpdatePhase;

/// <summary>Components step, then routines, tweens and whatever was appended.</summary>
public static class UpdatePhase
{
    public static class Components;

    public static class RoutineSteps;

    public static class TweenSteps;
}

/// <summary>After every component's update: followers, cameras, poses.</summary>
public static class LateUpdatePhase
{
    public static class Components;
}

/// <summary>Cameras draw by depth, then the immediate-mode windows.</summary>
public static class DrawPhase;

/// <summary>Routines that waited for the picture, then destruction.</summary>
public static class EndOfFramePhase
{
    public static class RoutineSteps;

    public static class Destruction;
}

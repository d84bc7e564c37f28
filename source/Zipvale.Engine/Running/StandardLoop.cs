/*
 * Describes one frame as a tree of phases, each an entry with a type and either a method to run or
 * a nested list of further entries. Input comes first, then physics, component updates, late
 * updates, drawing and the end of the frame. The private methods join two calls under one entry
 * where their order must stay fixed.
 */
namespace Zipvale.Engine;

/// <summary>The engine's own systems, in the order in which a frame runs them.</summary>
internal static class StandardLoop
{
    /// <summary>
    /// Only builds the tree, a new one on each call; the methods are handed over as delegates and
    /// not run here. List order is frame order, so moving an entry changes what later ones find.
    /// PreUpdatePhase has neither a method nor children and just holds a place between physics and
    /// updates.
    /// </summary>
    public static LoopSystem Create() =>
        new(typeof(FrameLoop))
        {
            Systems =
            [
                new(typeof(InputPhase))
                {
                    // Comes ahead of physics and updates, so what these four steps change is
                    // visible to components within the same frame.
                    Systems =
                    [
                        new(typeof(Input), Input.Step),
                        new(typeof(HttpRequest), HttpRequest.StepAll),
                        new(typeof(MainThread), MainThread.RunQueued),
                        new(typeof(EventSystem), EventSystem.RunFrame),
                    ],
                },
                new(typeof(PhysicsPhase), Physics.RunFrame),
                new(typeof(PreUpdatePhase)),
                new(typeof(UpdatePhase))
                {
                    Systems =
                    [
                        new(typeof(UpdatePhase.Components), RunComponents),
                        new(typeof(UpdatePhase.RoutineSteps), Routines.RunFrame),
                        new(typeof(UpdatePhase.TweenSteps), Tweens.RunFrame),
                    ],
                },
                new(typeof(LateUpdatePhase))
                {
                    Systems =
                    [
                        new(typeof(LateUpdatePhase.Components), ComponentSchedule.RunLateUpdates),
                        new(typeof(LateUpdatePhase.CameraRig), CameraBrain.RunFrame),
                        new(typeof(LateUpdatePhase.Canvases), Canvas.RunFrame),
                        new(typeof(LateUpdatePhase.Poses), RunPoses),
                        new(typeof(LateUpdatePhase.Particles), RunParticles),
                        new(typeof(LateUpdatePhase.Visibility), VisibilityGroup.RunFrame),
                        new(typeof(LateUpdatePhase.SoundPlaces), AudioSource.RefreshAll),
                    ],
                },
                new(typeof(DrawPhase))
                {
                    Systems =
                    [
                        new(typeof(VideoPlayer), VideoPlayer.DrawAll),
                        new(typeof(DrawPhase.Cameras), Graphics.DrawFrame),
                        new(typeof(DrawPhase.ImmediateWindows), Gui.RunFrame),
                    ],
                },
                new(typeof(EndOfFramePhase))
                {
                    Systems =
                    [
                        new(typeof(EndOfFramePhase.RoutineSteps), Routines.RunEndOfFrame),
                        new(typeof(EndOfFramePhase.Destruction), Destruction.Run),
                        new(typeof(Preferences), Preferences.WriteWhenDue),
                    ],
                },
            ],
        };

    /// <summary>
    /// Runs after the components' late updates and before the cameras draw, so the picture shows
    /// this frame's poses.
    /// </summary>
    private static void RunPoses()
    {
        Animator.RunFrame();
        ClipPlayer.RunFrame();
    }

    /// <summary>
    /// Follows the poses, so emitters and trails are stepped once those of this frame are set.
    /// </summary>
    private static void RunParticles()
    {
        ParticleEmitter.RunFrame();
        Trail.RunFrame();
    }

    /// <summary>
    /// Starts come before updates, so those run here precede the frame's updates. Routines and
    /// tweens follow as separate entries.
    /// </summary>
    private static void RunComponents()
    {
        ComponentSchedule.RunStarts();
        ComponentSchedule.RunUpdates();
    }
}

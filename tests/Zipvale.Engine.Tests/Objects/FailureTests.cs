using System.Collections;

namespace Zipvale.Engine.Tests;

/// <summary>An exception in the game's code blocks nothing in the engine.</summary>
public sealed class FailureTests : WorldTest
{
    [Fact]
    public void AWaitThatThrowsEndsOnlyItsOwnRoutine()
    {
        var failing = Routines.Start(Waiting(new BrokenWait()));
        var later = Routines.Start(Waiting(null));
        Frames(3);
        Assert.Equal((true, true, 1), (failing.IsDone, later.IsDone, Logged.Count));

        static IEnumerator Waiting(object? wait)
        {
            yield return wait;
        }
    }

    [Fact]
    public void DestroyingATransformIsRefusedAndOthersStillGo()
    {
        var (kept, gone) = (new SceneObject("Kept"), new SceneObject("Gone"));
        EngineObject.Destroy(kept.Transform);
        EngineObject.Destroy(gone);
        Frames(2);
        Assert.Equal((false, true, 1), (kept.IsDestroyed, gone.IsDestroyed, Logged.Count));
    }

    [Fact]
    public void AComponentMayDestroyItselfItsObjectOrItsParentWhileAnyOfThemEnds()
    {
        for (var first = 0; first < 3; first++)
        {
            for (var second = 0; second < 3; second++)
            {
                var parent = new SceneObject("Parent");
                var component = new SceneObject("Child", parent.Transform).AddComponent<Destroyer>();
                EngineObject[] line = [component, component.SceneObject, parent];
                component.Target = line[second];
                EngineObject.DestroyNow(line[first]);
                Assert.Equal(1, component.Ends);
                Assert.Equal(Math.Max(first, second) + 1, line.Count(static member => member.IsDestroyed));
            }
        }

        Assert.Empty(Logged);
    }

    private sealed class BrokenWait : IWait
    {
        public bool KeepWaiting => throw new InvalidOperationException();
    }

    private sealed class Destroyer : Component
    {
        public EngineObject? Target { get; set; }

        public int Ends { get; private set; }

        protected override void OnDestroyed()
        {
            Ends++;
            DestroyNow(Target);
        }
    }
}

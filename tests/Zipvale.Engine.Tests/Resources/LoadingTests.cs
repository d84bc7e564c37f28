using System.Collections;
using System.Runtime.CompilerServices;

namespace Zipvale.Engine.Tests.Files;

/// <summary>Every load completes, in real time and in scripted runs, and unused assets are unloaded again.</summary>
public sealed class LoadingTests : WorldTest
{
    private const string Model = "Models/Scenery/Fence";

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AModelComesFromAWorkerThread(bool isScripted)
    {
        Time.IsScripted = isScripted;
        Resources.Unload(Resources.Require<SceneObject>(Model));
        var request = Resources.LoadAsync<SceneObject>(Model);
        Assert.False(request.IsDone);
        Frame();
        Assert.True(request.IsDone || !isScripted);
        Await(() => request.IsDone);
        Assert.Same(Resources.Load<SceneObject>(Model), request.Asset);
    }

    [Theory]
    [InlineData]
    [InlineData(Model)]
    public void AMakerThatThrowsEndsItsLoad(params string[] models)
    {
        Resources.Register("Ruin", static () => throw new InvalidOperationException("ruined"), models);
        var request = Resources.LoadAsync<SceneObject>("Ruin");
        Frames(3);
        Resources.Withdraw("Ruin");
        Assert.Equal((true, "ruined"), (request.IsDone, request.Error?.Message));
    }

    [Fact]
    public void AFileWhoseAssetCannotBeMadeEndsItsLoad()
    {
        Time.IsScripted = false;
        Resources.AddReader<Unmakeable>(
            [".glsl"],
            static _ => static () => throw new InvalidOperationException("ruined")
        );
        var request = Resources.LoadAsync<Unmakeable>("Shaders/Copy");
        Await(() => request.IsDone);
        Resources.UseFolders([.. Resources.Folders]);
        Assert.Equal("ruined", request.Error?.Message);
    }

    [Fact]
    public void AListenerThatThrowsKeepsNoSceneFromComing()
    {
        Scenes.Register("Slow", static () => new SlowScene(6));
        var isHeard = false;
        Scenes.Loaded += Throw;
        var load = Scenes.LoadAsync("Slow");
        load.Completed += Throw;
        load.Completed += _ => isHeard = true;

        // A scripted run waits for the scene's tasks, so two frames are enough however long they take.
        Frames(2);
        Scenes.Loaded -= Throw;
        Assert.Equal((true, true, 2), (load.IsDone, isHeard, Logged.Count));

        static void Throw(object _) => throw new InvalidOperationException();
    }

    [Fact]
    public void ASceneThatIsUnloadedWhileItLoadsNeverAppears()
    {
        Scenes.Register("Slow", static () => new SlowScene(20));
        var load = Scenes.LoadAsync("Slow", LoadMode.Additive);
        Assert.False(load.IsDone);

        var unload = Scenes.Unload(load.Scene!);
        Frames(6);
        Assert.Equal((true, true, false), (load.IsDone, unload.IsDone, load.Scene!.IsLoaded));
        Assert.Empty(load.Scene.Roots);
    }

    [Fact]
    public void AModelGoesWithItsLastCopy()
    {
        var (template, copy) = LoadAndCopy();
        Resources.ReleaseUnused(waitsForMemory: true);
        Assert.True(template.IsAlive);

        EngineObject.DestroyNow(copy);
        Resources.ReleaseUnused(waitsForMemory: true);
        Assert.False(template.IsAlive);
    }

    [Fact]
    public void ADestroyedObjectThatSomebodyStillHoldsKeepsNothingElseInMemory()
    {
        var (held, sibling) = DestroyAFamily();
        GC.Collect();
        Assert.False(sibling.IsAlive);
        GC.KeepAlive(held);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (SceneObject Held, WeakReference Sibling) DestroyAFamily()
    {
        var parent = new SceneObject("Parent");
        var family = (
            new SceneObject("Held", parent.Transform),
            new WeakReference(new SceneObject("Sibling", parent.Transform))
        );
        EngineObject.DestroyNow(parent);
        return family;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (WeakReference Template, SceneObject Copy) LoadAndCopy()
    {
        var template = Resources.Require<SceneObject>("Models/Scenery/LampPost");
        return (new WeakReference(template), SceneObject.Copy(template));
    }

    private sealed class Unmakeable : EngineObject;

    private sealed class SlowScene(int steps) : SceneRecipe
    {
        public override IEnumerator BuildInSteps()
        {
            for (var i = 0; i < steps; i++)
            {
                new SceneObject("Piece");
                yield return Task.Run(static () => Thread.SpinWait(20_000));
            }
        }
    }
}

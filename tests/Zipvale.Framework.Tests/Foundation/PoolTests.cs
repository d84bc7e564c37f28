/*
 * Pins down the order of callbacks, the counts and the ownership rules of the object pools and of
 * the asset copy cache. The plain pool is observed through a list that its callbacks write to, the
 * scene pool through real objects, their parents and their activation hooks. Both pools count what
 * they have made and what is waiting, and the active count is the difference. Destruction may take
 * effect a frame later, which is why some checks come after a call to Frame.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class PoolTests : WorldTest
{
    private readonly List<string> _recorded = [];
    private int _made;

    /// <summary>
    /// Items are numbered in the order they are made, so the recorded text tells which item a
    /// callback received and whether a new one was needed.
    /// </summary>
    private Pool<string> MakePool() =>
        new(
            () => $"{++_made}",
            made => _recorded.Add("create " + made),
            got => _recorded.Add("get " + got),
            released => _recorded.Add("release " + released)
        );

    [Fact]
    public void TheLastReleasedIsHandedOutFirst()
    {
        var pool = MakePool();
        var (first, second) = (pool.Get(), pool.Get());
        Assert.Equal(["create 1", "get 1", "create 2", "get 2"], _recorded);
        pool.Release([first, second]);
        // Null is ignored: the counts below still show just the two real items.
        pool.Release((string?)null);
        Assert.Equal((2, 0), (pool.CountInactive, pool.CountActive));
        // The pool works as a stack, so the item released last comes back, and nothing new is
        // made.
        Assert.Same(second, pool.Get());
        Assert.Equal(2, pool.CountAll);
    }

    [Fact]
    public void OnlyAnImmediateSecondReleaseIsRefused()
    {
        var pool = MakePool();
        var (first, second) = (pool.Get(), pool.Get());
        pool.Release(first);
        // The item is compared with the one on top of the stack. The refusal comes before the
        // release callback, so the record gains no entry.
        var error = Assert.Throws<InvalidOperationException>(() => pool.Release(first));
        Assert.Equal("Attempted to release an object that is already released to Pool.", error.Message);
        pool.Release(second);
        // By now the second item is on top, so releasing the first again goes through. Three items
        // wait while two were made, hence an active count of 2 - 3 = -1.
        pool.Release(first);
        Assert.Equal(["release 1", "release 2", "release 1"], _recorded[^3..]);
        Assert.Equal(-1, pool.CountActive);
    }

    [Fact]
    public void FillingMakesOnlyWhatIsMissing()
    {
        var pool = MakePool();
        pool.Create();
        pool.Fill(2);
        // Create adds just "create 1" and parks the item without the get or release callback.
        // Fill(2) then takes out two, making the one that is missing, and puts both back.
        Assert.Equal(["create 1", "get 1", "create 2", "get 2", "release 1", "release 2"], _recorded);
        pool.Clear();
        // Clearing empties the stack but does not lower the number made, so the two dropped items
        // now count as active.
        Assert.Equal((0, 2), (pool.CountInactive, pool.CountActive));
    }

    [Fact]
    public void WithoutAFactoryThereIsNothingToHandOut()
    {
        var pool = new Pool<string>();
        // Without a factory the result is empty, yet each of the three attempts raises the total.
        Assert.Empty(pool.Get(3));
        Assert.Equal(3, pool.CountAll);
    }

    private class Wheel : Component
    {
        public string Hooks { get; private set; } = "";

        protected override void OnActivated() => Hooks += "on ";

        protected override void OnDeactivated() => Hooks += "off ";
    }

    private static SceneObjectPool MakeScenePool()
    {
        var pool = new SceneObject("pool").AddComponent<SceneObjectPool>();
        pool.Template = new SceneObject("wheel", typeof(Wheel));
        // The offset shows that pooled objects do not take over the position of their template:
        // they come out at the origin.
        pool.Template.Transform.Position = new(5, 5, 5);
        return pool;
    }

    [Fact]
    public void ObjectsWaitBelowTheContainer()
    {
        var pool = MakeScenePool();
        pool.ContainerName = "parked";
        var wheel = pool.Get();
        Assert.Equal("wheel", wheel.Name);
        Assert.Equal(default, wheel.Transform.Position);
        Assert.True(wheel.IsActive);
        Assert.Null(wheel.Transform.Parent);

        // The tag on a pooled object knows the pool it belongs to, so an object can be returned
        // without a reference to the pool.
        wheel.GetComponent<SceneObjectPoolTag>()!.Release();
        Assert.Equal("parked", wheel.Transform.Parent!.Name);
        Assert.False(wheel.IsActive);
        Assert.Same(wheel, pool.Get());
        var other = MakeScenePool();
        // The wheel already carries the tag of the first pool. Its copy has to return to the
        // second pool, or the counts would be (1, 0).
        other.Template = wheel;
        other.Get().GetComponent<SceneObjectPoolTag>()!.Release();
        Assert.Equal((0, 1), (pool.CountInactive, other.CountInactive));
        // The hooks alternate strictly, so no switch is reported twice in a row, and the last one
        // leaves the wheel on although it served as a template.
        Assert.Equal("on off on off on ", wheel.GetComponent<Wheel>()!.Hooks);

        pool.Create();
        // The first child of the pool is the container, and the first child of that is the parked
        // object.
        var parked = pool.SceneObject.Transform.GetChild(0).GetChild(0).SceneObject;
        pool.Clear();
        Frame();
        // A destroyed object compares equal to null although the reference remains, so the
        // operator is used here and not Assert.Null.
        Assert.True(parked == null);
        Assert.True(wheel != null);
        EngineObject.DestroyNow(pool.SceneObject);
        // The pool is gone by now, and returning an object to it must not log anything.
        wheel!.GetComponent<SceneObjectPoolTag>()!.Release();
        Assert.Empty(Logged);
    }

    [Fact]
    public void DestroyedObjectsAreNotReused()
    {
        var pool = MakeScenePool();
        var wheels = pool.Get(2);
        EngineObject.DestroyNow(wheels[0]);
        // The destroyed wheel is skipped on release, so one of the two is parked.
        pool.Release(wheels);
        Assert.Equal(1, pool.CountInactive);
        EngineObject.DestroyNow(wheels[1]);
        // The parked wheel was destroyed from outside, and clearing has to cope with that. The
        // total stays at 2, as it counts what was made and not what is alive.
        pool.Clear();
        Assert.Equal(2, pool.CountAll);
        Assert.True(pool.Get() != null);
    }

    [Fact]
    public void ACopiedPoolBeginsEmptyInItsOwnContainer()
    {
        var pool = MakeScenePool();
        pool.ContainerName = "parked";
        pool.Fill(2);
        // The container and its two parked objects are children of the pool, so a plain copy would
        // bring them along. The copy has to end with one empty container while the first pool
        // keeps its two.
        var copy = SceneObject.Copy(pool);
        Frame();
        Assert.Equal(("parked", 1), (copy.ContainerName, copy.Transform.ChildCount));
        Assert.Equal((0, 0), (copy.CountInactive, copy.Transform.GetChild(0).ChildCount));
        Assert.Equal(2, pool.Transform.GetChild(0).ChildCount);
    }

    [Fact]
    public void APoolWithoutTemplateMakesBlankObjectsOfItsOwnKind()
    {
        var pool = new SceneObject("pool", typeof(RectTransform)).AddComponent<SceneObjectPool>();
        var blank = pool.Get();
        Assert.Equal("SceneObject", blank.Name);
        Assert.IsType<RectTransform>(blank.Transform);
    }

    [Fact]
    public void FillingInTimeMakesAtMostOneAFrame()
    {
        var pool = MakeScenePool();
        // With the time scale at zero the filling can advance by unscaled time alone.
        Time.Scale = 0;
        pool.TemporalFill(3, 0.5f);
        // The later request takes over, and its interval of 0.1 applies.
        pool.TemporalFill(2, 0.1f);
        // 0.05 is too short, and 0.05 + 0.06 passes 0.1. The frame of a whole second spans ten
        // intervals and still adds just one object.
        float[] frames = [0.05f, 0.06f, 1, 0.1f, 0.1f];
        Assert.Equal(
            [0, 1, 2, 3, 3],
            frames.Select(seconds =>
            {
                Frame(seconds);
                return pool.CountAll;
            })
        );
        // A request for 0 makes one object, just as the request for 2 ended at three.
        pool.TemporalFill(0, 0.1f);
        Frame();
        Frame();
        Assert.Equal(4, pool.CountAll);
    }

    private class Palette : DataAsset
    {
        internal Gradient Colours = new();
    }

    [Fact]
    public void EachAssetHasOnePrivateCopy()
    {
        var asset = DataAsset.Create<Palette>();
        var cache = new InstanceCache<DataAsset>();
        var copy = cache.GetInstance(asset);
        Assert.NotSame(asset, copy);
        // The gradient is a field of reference type, so the copy must hold one of its own, or a
        // change to it would show in the asset.
        Assert.NotSame(asset.Colours, Assert.IsType<Palette>(copy).Colours);
        Assert.Same(copy, cache.GetInstance(asset));
        Assert.Same(asset, cache.GetAsset(copy));
        // The lookup goes from copy to asset, so passing the asset itself finds nothing.
        Assert.Null(cache.GetAsset(asset));

        cache.Dispose();
        Frame();
        Assert.True(copy.IsDestroyed);
        Assert.Empty(cache.Instances);
        Assert.Equal("InstanceCache", Assert.Throws<ObjectDisposedException>(cache.Dispose).ObjectName);
        // Disposing twice raises, yet the cache can still be asked for an instance and makes a
        // fresh copy.
        Assert.NotSame(copy, cache.GetInstance(asset));
        // The first copy was destroyed by Dispose, and a destroyed asset is treated like null.
        Assert.Throws<ArgumentNullException>("asset", () => cache.GetInstance(copy));
    }
}

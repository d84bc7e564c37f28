/*
 * Describes when the three kinds of singleton come into being and when they are replaced: a scene
 * component, a plain object and a loaded asset. Each nested type serves one kind. Reading Instance
 * creates or loads the object, while IsInstanceNull just looks, so tests use the latter to check a
 * state without changing it. A destroyed instance counts as missing, and the next access provides
 * another.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class SingletonTests : WorldTest
{
    private class Manager : SingletonComponent<Manager>;

    private class Scoreboard : Singleton<Scoreboard>
    {
        public bool WasReachable;

        /// <summary>
        /// Records whether the static reference was already set when initialization ran. An
        /// instance stored only after initializing would leave this false.
        /// </summary>
        protected override void Initialize() => WasReachable = !IsInstanceNull;
    }

    [ResourcePath("/Tests/Rules")]
    private class Rules : ScriptableSingleton<Rules>;

    [Fact]
    public void AComponentIsCreatedOnFirstUseAndOutlivesItsScene()
    {
        var scene = Scenes.Create("first");
        Scenes.SetActive(scene);
        Assert.True(Manager.IsInstanceNull);
        var manager = Manager.Instance;
        Assert.Equal(nameof(Manager), manager.SceneObject.Name);

        // Unloading the scene that was active at creation must not take the manager along.
        Scenes.Unload(scene);
        Frame();
        Assert.Same(manager, Manager.Instance);
        EngineObject.DestroyNow(manager.SceneObject);
        Assert.True(Manager.IsInstanceNull);
        Assert.NotSame(manager, Manager.Instance);
    }

    [Fact]
    public void AnObjectOfTheRightNameIsTaken()
    {
        var holder = new SceneObject(nameof(Manager));
        // The holder has no Manager yet. Its name alone makes it the place for the component, and
        // it moves to the surviving scene.
        Assert.Same(holder, Manager.Instance.SceneObject);
        Assert.Same(Scenes.Survivors, holder.Scene);
    }

    [Fact]
    public void TheLatestComponentCounts()
    {
        var older = new SceneObject("a").AddComponent<Manager>();
        var newer = new SceneObject("b").AddComponent<Manager>();
        Assert.Same(newer, Manager.Instance);
        // Removing the older component must not clear the reference, which by now belongs to the
        // newer one.
        EngineObject.DestroyNow(older);
        Assert.Same(newer, Manager.Instance);
    }

    [Fact]
    public void APlainObjectCanBeReachedWhenItInitializes()
    {
        Assert.True(Scoreboard.IsInstanceNull);
        Assert.True(Scoreboard.Instance.WasReachable);
    }

    [Fact]
    public void AnAssetIsLookedForAgainWhileItIsMissing()
    {
        // A failed load is not remembered, otherwise the registration below would come too late.
        Assert.Null(Rules.Instance);
        // The attribute path starts with a slash and this key does not. They meet because the
        // attribute drops one leading slash.
        Resources.Register("Tests/Rules", static () => DataAsset.Create<Rules>());
        Assert.True(Rules.IsInstanceNull);
        var rules = Rules.Instance;
        Assert.NotNull(rules);
        EngineObject.DestroyNow(rules);
        Assert.True(Rules.IsInstanceNull);
        // Destroying the asset makes the next access load it again through the registered factory.
        Assert.NotNull(Rules.Instance);
    }

    [Theory]
    [InlineData("Folder/File", "Folder/File")]
    [InlineData("//File", "/File")]
    [InlineData("", null)]
    public void ResourcePathsLoseOneLeadingSlash(string path, string? expected) =>
        Assert.Equal(expected, new ResourcePathAttribute(path).Path);
}

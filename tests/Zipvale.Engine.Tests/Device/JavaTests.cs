/*
 * Checks that C# code reaches Java classes, objects and callbacks by name. AnswerFor puts the
 * managed class Photos behind a Java name for two of the tests, while the others use names that
 * the engine answers itself. Calls return their result at once, but callbacks to a proxy or a
 * scene object are looked for after the next frame.
 */
namespace Zipvale.Engine.Tests;

public class JavaTests : WorldTest
{
    /// <summary>
    /// Members are looked up by the strings used in the tests, so renaming one here breaks the
    /// lookup.
    /// </summary>
    private sealed class Photos
    {
        public const string Name = "com.example.Photos";
        public static int opened = 1;
        public string quality = "OneK";
        private JavaProxy? _listener;

        public static string[] names(string? first) => [first ?? "none", "b"];

        public void setListener(JavaProxy listener) => _listener = listener;

        public Photos itself() => this;

        /// <summary>
        /// Needs setListener to have been called before, as there is no listener until then.
        /// </summary>
        public void pick() => _listener!.CallBack("OnPicked", quality);

        public void fail() => throw new IOException("no film");
    }

    private sealed class Listener() : JavaProxy("com.example.PhotosProxy")
    {
        public string Heard { get; private set; } = "";

        public void OnPicked(string quality) => Heard += quality;
    }

    /// <summary>
    /// The device finds these private methods by name on the scene object whose name it was given.
    /// </summary>
    private sealed class Hearer : Component
    {
        public string Heard { get; private set; } = "";

        private void InternetIsReachableCallback(string status) => Heard += status + " ";

        private void TriggerPermissionCallback() => Heard += "asked ";
    }

    [Fact]
    public void ClassesObjectsAndProxiesAreReachedByName()
    {
        AnswerFor(Photos.Name, typeof(Photos));
        using var type = new JavaClass(Photos.Name);
        type.Set("opened", 3);
        // The field is an int and is read as a long, so the value has to be converted on the way.
        Assert.Equal(3L, type.Get<long>("opened"));
        // The brackets pass one argument that is null, which names turns into "none".
        Assert.Equal(["none", "b"], type.Call<string[]>("names", [null]));

        using var photos = new JavaObject(Photos.Name);
        var listener = new Listener();
        photos.Call("setListener", listener);
        using var same = photos.Call<JavaObject>("itself");
        // The wrapper returned by itself stands for the same object, so the listener later hears
        // TwoK and not OneK.
        same.Set("quality", "TwoK");
        photos.Call("pick");
        // The callback waits for the frame and does not run inside pick.
        Assert.Equal("", listener.Heard);
        Frame();
        Assert.Equal("TwoK", listener.Heard);
    }

    [Fact]
    public void WhatIsMissingOrFailsReachesTheCaller()
    {
        AnswerFor(Photos.Name, typeof(Photos));
        using var photos = new JavaObject(Photos.Name);
        Assert.Throws<JavaException>(() => new JavaClass("com.example.Nothing"));
        Assert.Throws<JavaException>(() => photos.Call("develop"));
        Assert.Throws<JavaException>(() => photos.Get<int>("size"));
        // An exception thrown by the called method arrives wrapped, with the first one kept as the
        // inner exception.
        var failure = Assert.Throws<JavaException>(() => photos.Call("fail"));
        Assert.IsType<IOException>(failure.InnerException);
    }

    [Fact]
    public void TheDeviceReportsNetworkAndPermissions()
    {
        var hearer = new SceneObject("hearer").AddComponent<Hearer>();
        using var network = new JavaClass("com.tavro.networking.NetworkReachability");
        network.Call("InitializeReachabilityWrapper", "hearer");
        // This frame delivers the first status, "true", before the network goes away. Without it,
        // the change to None could not be told from the starting state.
        Frame();
        Internet.Reachability = NetworkKind.None;
        Frame();
        // The one permission that needs no prompt.
        const int Storage = 7;
        using var permissions = new JavaObject("com.tavro.permissions.Permissions");
        permissions.Call("RequestPermission", Storage, "hearer", "TriggerPermissionCallback");
        Frame();
        Assert.Equal("true false asked ", hearer.Heard);
        Assert.True(permissions.Call<bool>("CheckPermission", Storage));
    }

    [Fact]
    public void TheDeviceAnswersAsTheGameExpects()
    {
        using var localization = new JavaClass("com.tavro.localization.Localization");
        foreach (var locale in new[] { "de-DE", "de" })
        {
            var price = localization.Call<string>("formatCurrency", locale, 1234.5);
            // The currency format may put a no-break space before the euro sign, so it is made a
            // plain one first.
            Assert.Equal("1.234,50 €", price.Replace('\u00a0', ' '));
        }

        using var version = new JavaClass("android.os.Build$VERSION");
        // Version.TryParse needs at least two parts, so a bare "13" would not pass.
        Assert.True(Version.TryParse(version.Get<string>("RELEASE"), out _));
        using var storage = new JavaClass("com.tavro.hardware.AndroidStorage");
        Assert.True(storage.Call<long>("getAvailableFreeSpace") > 0);
        Assert.StartsWith("Android OS 13", Device.OperatingSystem);
    }
}

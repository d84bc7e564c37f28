/*
 * Checks the device services: lookup of devices, display areas and profiles, pen, touch, photo
 * library and sound route. The tests feed simulated hardware, such as a resized screen, recorded
 * pen input or a replaced file picker, then run frames until the services have noticed, and read
 * the results. Display.All and the file picker are static, so the tests that replace them put them
 * back in a finally block.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Platform;

public sealed class HardwareTests : DeviceTest
{
    private static IDisplay MainDisplay => Hardware.GetDevice<IDisplay>()!;

    [Fact]
    public void DevicesAreFoundByKindAndPlace()
    {
        // Adding a device that is already there must not list it twice, as the next check shows.
        Hardware.AddDevice(Hardware.GetDevice<IStylus>()!);

        Assert.Single(Hardware.GetDevices<IStylus>()!);
        Assert.IsType<AndroidStorage>(Hardware.GetDevice<IStorage>());
        // A place past the end gives null, and so does a kind without devices, while a negative
        // index throws.
        Assert.Null(Hardware.GetDevice<IStorage>(1));
        Assert.Null(Hardware.GetDevices<ICamera>());
        Assert.Throws<ArgumentOutOfRangeException>("index", static () => Hardware.GetDevice<IStorage>(-1));
    }

    /// <summary>
    /// 2400 x 1080 is wider than 16:9, so the width becomes 1080 x 16 / 9 = 1920 with 240 left on
    /// each side. 1024 x 768 is narrower than 1.5, so the height becomes 1024 / 1.5 = 682.67, with
    /// 42.67 above and below. The last screen lies within its limits and is used whole.
    /// </summary>
    [Theory]
    [InlineData(2400, 1080, 0, 16 / 9f, 240, 0, 1920, 1080)]
    [InlineData(1024, 768, 1.5f, 3, 0, 42.67f, 1024, 682.67f)]
    [InlineData(1280, 720, 0, 3, 0, 0, 1280, 720)]
    public void TheContentIsCentredWithinItsLimits(
        int screenWidth,
        int screenHeight,
        float min,
        float max,
        float x,
        float y,
        float width,
        float height
    )
    {
        (MainDisplay.MinAspectRatio, MainDisplay.MaxAspectRatio) = (min, max);
        Screen.Resize(screenWidth, screenHeight);
        Frames(2);

        var area = MainDisplay.ContentSafeArea;
        // The expected values are rounded to two decimals, hence the tolerance.
        Assert.True(
            Vector4.Distance(new(x, y, width, height), new(area.X, area.Y, area.Width, area.Height)) < 0.02f,
            $"{area}"
        );
    }

    [Fact]
    public void ATurnAppliesItsProfileAtOnceAndRaisesTheEventAFrameLater()
    {
        var happened = new List<string>();
        var screen = new TestDisplay { RenderingSize = (1920, 1080), Native = (1920, 1080) };
        // A limit of 0 fits no real ratio, so this profile can only be applied because the screen
        // is split.
        using var display = new GenericDisplay(screen) { SplitScreenAspectProfile = new Profile("split", 0, happened) };
        // At 0.56 both profiles fit, and the one added first is taken.
        display.AddProfile(new Profile("upright", 1, happened));
        display.AddProfile(new Profile("any", 3, happened));
        display.AspectRatioChanged += changed => happened.Add($"{changed.AspectRatio:F2}");
        Frames(3);

        screen.RenderingSize = screen.Native = (1080, 1920);
        Frame();
        // The starting ratio of 1.78 applied a profile but raised no event, and the event for the
        // turn is still due.
        Assert.Equal(["any", "upright"], happened);
        Frame();
        // The rendering size now differs from the native size, which makes it a split screen. The
        // size changes again a frame later, so no event for 1.20 appears, and the split profile is
        // applied just once.
        screen.RenderingSize = (1080, 900);
        Frame();
        screen.RenderingSize = (900, 900);
        Frame();

        Assert.Equal(["any", "upright", "0.56", "split"], happened);
    }

    [Fact]
    public void ADisplayThatStaysKeepsItsSettingsAndItsCheck()
    {
        var main = MainDisplay;
        try
        {
            // The main display is in the new list too and must keep its device. Disposing the
            // second one must not stop the check that notices the resize to 1000 / 500 = 2.
            Display.All = [Display.Main, new TestDisplay { RenderingSize = (800, 600) }];
            ((IDisposable)Hardware.GetDevice<IDisplay>(1)!).Dispose();
            Screen.Resize(1000, 500);
            Frames(2);

            Assert.Same(main, MainDisplay);
            Assert.Equal(2, main.AspectRatio);
        }
        finally
        {
            Display.All = [Display.Main];
        }
    }

    /// <summary>
    /// Tilt is the angle divided by 90, with the sign turned for the rightward one: 45 right gives
    /// -0.5, 45 down gives 0.5. The altitude is then a quarter of pi, against half of pi for an
    /// upright pen.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(45, 0, -0.5f, 0)]
    [InlineData(-45, 0, 0.5f, 0)]
    [InlineData(0, -45, 0, -0.5f)]
    [InlineData(0, 45, 0, 0.5f)]
    public void ThePenIsReadUntilItIsLifted(float right, float down, float x, float y)
    {
        var pen = Hardware.GetDevice<IStylus>()!;
        Engine.Java.Player.currentActivity.RecordStylus(new Vector2(10, 20), new Vector2(right, down), 0.5f);
        Frames(3);
        Assert.Equal((new Vector2(10, 20), 0.5f), (pen.Position, pen.Pressure));
        Assert.True(Vector2.Distance(new Vector2(x, y), pen.Tilt) < 1e-4f, $"{pen}");
        Assert.Equal(MathF.PI / 2 * (1 - new Vector2(x, y).Length()), pen.AltitudeAngle, 1e-4f);

        // Zero pressure lifts the pen. The last position is still reported for one frame, and then
        // everything reads zero.
        Engine.Java.Player.currentActivity.RecordStylus(new Vector2(11, 20), new Vector2(right, down), 0);
        Frame();
        Assert.Equal((new Vector2(11, 20), 0), (pen.Position, pen.Pressure));
        Frame();
        Assert.Equal((Vector2.Zero, 0), (pen.Position, pen.AltitudeAngle));
    }

    [Fact]
    public void WatchingPenAndDisplayAllocatesNothing()
    {
        // These frames let first-time allocations happen before the count starts.
        Frames(5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(20);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void ACancelledTouchIsLoggedOnlyWithPalmRejection()
    {
        foreach (var isEnabled in new[] { false, true })
        {
            ActivityTouchEventProxy.IsPalmRejectionEnabled = isEnabled;
            Engine.Java.Player.currentActivity.ReportCancelledTouch();
            Frame();
            // The log keeps growing over both rounds, so a total of 1 also shows that the first
            // round added nothing.
            Assert.Equal(isEnabled ? 1 : 0, Logged.Count(static line => line.EndsWith("OnTouchCancelled")));
        }
    }

    [Fact]
    public void APhotoIsScaledAndABrokenOneLeavesItInPlace()
    {
        var (path, picker) = (Path.Combine(DataFolder, "photo.png"), FilePicker.PickPicture);
        var library = Hardware.GetDevice<IPhotoLibrary>()!;
        var photos = new List<Texture2D?>();
        library.ImageSelected += photos.Add;
        library.SetPhotoGalleryImageMaxQuality(PhotoGalleryImageQuality.OneK);
        FilePicker.PickPicture = onPicked => onPicked(path);
        try
        {
            Pick(PixelData.EncodePng(new Color32[4], 2, 2), () => photos.Count == 1);
            Pick(PixelData.EncodePng(new Color32[2048 * 8], 2048, 8), () => photos.Count == 2);
            // A broken file raises no event, so the wait is for a log line that names its path.
            Pick([1, 2, 3], () => Logged.Exists(line => line.Contains(path)));
            ((AndroidPhotoLibrary)library).OnPhotoSelected("AAAA");
            Frames(2);
        }
        finally
        {
            FilePicker.PickPicture = picker;
        }

        // Only two photos arrived. The first equals null once the second has replaced it, and the
        // second outlasts both failed attempts.
        Assert.Equal([true, false], photos.Select(static photo => photo == null));
        Assert.Same(photos[1], library.GetLastSelectedPhotoFromLibrary());
        // The OneK limit halves 2048 x 8 to 1024 x 4, which keeps the proportions.
        Assert.Equal((1024, 4), (photos[1]!.Width, photos[1]!.Height));

        void Pick(byte[] file, Func<bool> isDone)
        {
            File.WriteAllBytes(path, file);
            library.OpenDeviceLibrary();
            Await(isDone);
        }
    }

    /// <summary>
    /// A name that hints at neither headphones nor Bluetooth falls back to the speaker.
    /// </summary>
    [Theory]
    [InlineData("Built-in Audio Analog Stereo", "Speaker")]
    [InlineData("Mia's Headphones", "Headphones")]
    [InlineData("Bluetooth headset", "Bluetooth")]
    public void TheSoundRouteIsGuessedFromTheDevicesName(string name, string route) =>
        Assert.Equal(route, Engine.Java.AndroidSpeaker.RouteOf(name));

    private sealed class TestDisplay : Display
    {
        /// <summary>
        /// Set apart from the rendering size, so that a test can make the window smaller than the
        /// screen.
        /// </summary>
        public (int, int) Native { get; set; }

        public override (int Width, int Height) RenderingSize { get; set; }

        public override (int Width, int Height) SystemSize => Native;
    }

    private sealed class Profile(string name, float widest, List<string> applied) : IScreenAspectProfile
    {
        public void Apply() => applied.Add(name);

        /// <summary>
        /// The limit itself still fits.
        /// </summary>
        public bool IsApplicable(float aspect) => aspect <= widest;
    }
}

/*
 * Tries the services of an Android device on two pages that share one base. PlatformShowcase.Build
 * starts the managers and services, lays out a page of text and a row of buttons, and only then
 * calls Fill, where each showcase adds its own buttons. The buttons' actions run later, look up
 * what they need through CoreServices or Platform, and mostly report by replacing the text of the
 * page.
 */
using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Starts the device's services, and offers a row of buttons that try them.</summary>
internal abstract class PlatformShowcase : SceneRecipe
{
    private RectTransform _buttons = null!;

    /// <summary>
    /// Looked up and cast on each use, so it works only after Build has run the initializers, and
    /// only where the registered service is the Android one.
    /// </summary>
    protected static AndroidPlatformService Platform => (AndroidPlatformService)CoreServices.Get<IPlatformService>()!;

    protected TUIText Page { get; private set; } = null!;

    /// <summary>
    /// Sealed, so that a showcase can add to the page only through Fill, when the services, Page
    /// and the row of buttons exist.
    /// </summary>
    protected sealed override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        // These come before the canvas and Fill, because Fill fetches services at once and relies
        // on finding them.
        DataAsset.Create<PermissionsInitializer>().Initialize();
        DataAsset.Create<HardwareInitializer>().Initialize();
        DataAsset.Create<PlatformsInitializer>().Initialize();
        DataAsset.Create<AuthenticationInitializer>().Initialize();

        var canvas = CanvasScreen.AddCanvas((Transform?)null);
        CanvasScreen.AddEventSystem(null, canvas);
        canvas.AddFill("Ground", Paper.Ground);
        Page = canvas.AddText("Page", "", Paper.Running).Between(Vector2.Zero, Vector2.One, new Insets(40));
        _buttons = canvas.AddRect("Buttons").At(0, 70, 960, 76, TextAnchor.LowerCenter).AsRow(CanvasControls.RowGap);
        Fill(canvas);
    }

    protected abstract void Fill(RectTransform canvas);

    /// <summary>
    /// Needs the row that Build creates, so it can be called from Fill or later, but not from a
    /// constructor.
    /// </summary>
    protected void AddButton(string name, Action action) => _buttons.AddButton(name, name).Released += _ => action();

    /// <summary>
    /// Shows a native dialog with the buttons in the order given, where each one's position becomes
    /// its id. A null action is allowed for a button that has nothing to do, such as \"Keep\".
    /// </summary>
    protected static void Ask(string title, string message, params (string Text, Action? Action)[] buttons)
    {
        var dialog = Platform.CreateNativeDialog();
        (dialog.Title, dialog.Message) = (title, message);
        foreach (var (index, button) in buttons.Index())
        {
            dialog.AddButton(new NativeDialogButton(index, button.Text, button.Action));
        }

        dialog.Show();
    }
}

[SceneName(
    "Showcase/Device",
    About = "this machine's display, storage, speaker and pen; a photo, an e-mail, clearing the data"
)]
internal sealed class DeviceShowcase : PlatformShowcase
{
    private static IHardwareService Hardware => CoreServices.Get<IHardwareService>()!;

    protected override void Fill(RectTransform canvas)
    {
        // The image is fully transparent until a photo arrives, as it has no sprite to show before
        // that.
        var photo = canvas
            .AddRect("Picture")
            .At(-200, -200, 320, 320, TextAnchor.UpperRight)
            .AddComponent<CanvasImage>();
        (photo.PreservesAspect, photo.Color) = (true, Color.Clear);
        var library = Hardware.GetDevice<IPhotoLibrary>()!;
        library.SetPhotoGalleryImageMaxQuality(PhotoGalleryImageQuality.OneK);
        // The tint has to go to white along with the new sprite, or the photo would stay
        // invisible. Choosing another photo replaces the first.
        library.ImageSelected += texture => (photo.Sprite, photo.Color) = (new Sprite(texture!), Color.White);

        Describe();
        AddButton("Read again", Describe);
        AddButton("Photo", library.OpenDeviceLibrary);
        // Page.Value is read when the button is pressed, so the message carries the description
        // last shown, not the one from the start.
        AddButton(
            "E-mail",
            () => EmailManager.SendEmail(null, "My device", Page.Value, false, null, null, null, false)
        );
        // ClearData is only passed along here. It runs if \"Delete\" is chosen, never from the
        // first press.
        AddButton(
            "Clear data",
            static () =>
                Ask(
                    "Clear all data?",
                    $"Deletes what the game wrote to {Application.DataFolder}, and ends it.",
                    ("Keep", null),
                    ("Delete", Platform.ClearData)
                )
        );
    }

    /// <summary>
    /// Replaces the whole page with values read at this moment. Nothing refreshes them afterwards,
    /// so changes in volume, battery or pen show up only when \"Read again\" calls this once more.
    /// </summary>
    private void Describe()
    {
        var (display, storage) = (Hardware.GetDevice<IDisplay>()!, Hardware.GetDevice<IStorage>()!);
        var (speaker, pen) = (Hardware.GetDevice<ISpeaker>()!, Hardware.GetDevice<IStylus>()!);
        var (app, cpu, gpu) = (CoreServices.Get<IApplicationService>()!, new GenericCpu(), new GenericGpu());
        // Sizes are divided by 1e9, so they are decimal gigabytes: 64,000,000,000 bytes read as
        // 64.0. If there is no list of installed packages, its line stays blank after the colon.
        Page.Value = $"""
            Program: {Application.ProductName} {app.Version}, build {app.Revision}
            Device: {Hardware.DeviceModel}, {Hardware.SystemMemorySize} MB, {cpu.Count} processors ({cpu.Name})
            System: {Platform.Name}
            Graphics: {gpu.Name}
            Display: {display.Resolution.Width} x {display.Resolution.Height}, aspect {display.AspectRatio:F2}, {display.Orientation}
            Density: {display.DensityDpi:F0} dpi (scale {display.DensityScale}), {display.PhysicalSize:F1} inches
            Storage: {storage.AvailableFreeSpace / 1e9:F1} of {storage.TotalSize / 1e9:F1} GB free
            Speaker: {speaker.AudioSource}, volume {speaker.VolumeRatio:F1}
            Battery: {Hardware.GetDevice<IBattery>()!.Status}
            Pen: pressure {pen.Pressure:F2}, tilt {pen.Tilt:F2}
            Installed packages: {AndroidAppSecurity.InstalledPackages?.Count}
            Internal device: {CoreServices.Get<IAuthenticationService>()!.IsAuthenticated}
            """;
    }
}

[SceneName("Showcase/NativeDialogs", About = "the system's dialog and spinner, a permission, and the guide around it")]
internal sealed class NativeDialogsShowcase : PlatformShowcase
{
    protected override void Fill(RectTransform canvas)
    {
        var permissions = CoreServices.Get<IPermissionsService>()!;
        // The result of a request arrives here and not at the button, which only asks. The state
        // is read again from the service, so the page shows the answer that holds now.
        permissions.Updated += permission =>
            Page.Value = $"{permission.ID} is allowed: {permissions.IsAllowed(permission)}";
        AddButton(
            "Dialog",
            () =>
                Ask(
                    "When does the train leave?",
                    "Choose a time. Escape or a touch beside this closes it.",
                    ("At 9:30", () => Page.Value = "Early."),
                    ("At 17:45", () => Page.Value = "Late.")
                )
        );
        AddButton(
            "Spinner",
            static () =>
            {
                var spinner = (AndroidNativeSpinner)Platform.CreateNativeSpinner();
                spinner.Show();
                // Nothing else here hides the spinner, so a helper object does it after two
                // seconds.
                new SceneObject("Wait").AddComponent<Wait>(wait => wait._then = spinner.Hide);
            }
        );
        AddButton("Microphone", () => permissions.Request(permissions.Microphone));
        AddButton("Guide", AddGuide);
    }

    /// <summary>
    /// Builds the guide's arrow and four texts under one root, so that destroying the root removes
    /// all of them.
    /// </summary>
    private static void AddGuide()
    {
        var root = ScreenParts.AddGroup(null, "PermissionsGuide", z: -20);
        var arrow = ScreenParts.AddGroup(root, "Arrow");
        // The quarter turn is on the sprite and not on the arrow's group, so the group that the
        // guide receives starts unturned.
        ScreenParts.AddSprite(arrow, "Effects", "HintArrow", scale: 0.6f).Transform.LocalEulerAngles = new Vector3(
            0,
            0,
            90
        );
        root.AddComponent<LoneGuide>(guide =>
        {
            guide.Arrow = arrow.SceneObject;
            (guide.TopText, guide.BottomText) = (AddText("The camera makes your ticket"), AddText("Tap Allow"));
            (guide.LeftText, guide.RightText) = (AddText("Nothing is sent"), AddText("Nothing is kept"));
        });

        // The guide's text fields take colliders, so each text is given one and that is returned
        // in place of the text.
        BoxCollider AddText(string words) => ScreenParts.AddWords(root, words, 0, 0, 40).AddComponent<BoxCollider>();
    }

    /// <summary>A guide that closes itself, because there is no flow here that would do it.</summary>
    private sealed class LoneGuide : PermissionsGuide
    {
        public override void OnPermissionsComplete() => Destroy(SceneObject);
    }

    /// <summary>
    /// Calls an action once and then removes its own object. The action must be set while the
    /// component is being added, before the countdown ends.
    /// </summary>
    private sealed class Wait : Component
    {
        internal Action _then = null!;

        private float _secondsLeft = 2;

        protected override void Update()
        {
            // Unscaled time keeps the wait at two seconds even when the game is slowed or paused.
            _secondsLeft -= Time.UnscaledDeltaTime;
            if (_secondsLeft <= 0)
            {
                _then();
                Destroy(SceneObject);
            }
        }
    }
}

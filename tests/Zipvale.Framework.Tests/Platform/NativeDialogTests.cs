/*
 * Drives the platform's dialogs, spinner and permission requests as a player would, with taps and
 * keys, and compares the texts left on screen. Permission answers arrive through the service's
 * Updated event, which the tests count or record. The nested types stand in for the device's
 * storage and for a guide that counts its completions.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Platform;

public sealed class NativeDialogTests : DeviceTest
{
    /// <summary>
    /// Exactly 50,000,000 free bytes are enough; one less brings the dialog and keeps the module
    /// from reporting success.
    /// </summary>
    [Theory]
    [InlineData(49_999_999, false)]
    [InlineData(50_000_000, true)]
    public void ANearlyFullDiskBringsADialogThatOnlyQuittingEnds(long free, bool isEnough)
    {
        Drive.Free = free;
        // Sends calls for the Java storage class to Drive, so the amount of free space must be set
        // before the module starts.
        AnswerFor("com.tavro.hardware.AndroidStorage", typeof(Drive));

        Assert.Equal(isEnough, Start<StorageInitializer>());
        // Neither Escape nor a tap in the corner may close the warning; only the end of the
        // application does.
        PressEscape();
        Tap(5, 5);

        Assert.Equal(isEnough ? [] : ["ERROR_STORAGE_01", "ERROR_STORAGE_02"], ShownTexts);
        Application.End();
        Assert.Empty(ShownTexts);
    }

    [Fact]
    public void ButtonsStandByIndexAndAColonDoesNotSplitOne()
    {
        var pressed = new List<string>();
        var dialog = Platform.CreateNativeDialog();
        // Index 1 is added before 0, yet the buttons stand by index, and a second button with
        // index 0 replaces the first.
        dialog.AddButton(new NativeDialogButton(1, "At 9:30; sharp", () => pressed.Add("time")));
        dialog.AddButton(new NativeDialogButton(0, "Replaced", null));
        dialog.AddButton(new NativeDialogButton(0, "Never", () => pressed.Add("never")));
        dialog.Show();
        Frame();
        Assert.Equal(["Never", "At 9:30; sharp"], ShownTexts);

        Tap("At 9:30; sharp");

        Assert.Equal(["time"], pressed);
        Assert.Empty(ShownTexts);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EscapeClosesOnlyACancellableDialog(bool isCancellable)
    {
        var dialog = Platform.CreateNativeDialog();
        dialog.AddButton(new NativeDialogButton(0, "OK", static () => Assert.Fail("Nobody pressed it.")));
        dialog.Show();
        // Changed after Show, so the open dialog must obey the new value. The button's callback
        // fails the test if Escape counts as pressing it.
        dialog.IsCancellable = isCancellable;

        PressEscape();

        Assert.Equal(isCancellable ? [] : ["OK"], ShownTexts);
    }

    [Fact]
    public void ASpinnerTakesAllTouchesAndReleasesThoseThatWereHeld()
    {
        var spinner = (AndroidNativeSpinner)Platform.CreateNativeSpinner();
        FingerDown(10, 10);
        Frame();

        spinner.Show();
        // One finger was down before the spinner and one comes after it; both must be hidden from
        // the game.
        FingerDown(20, 20, finger: 1);
        Frames(2);
        Assert.Equal(0, Input.TouchCount);

        spinner.Hide();
        FingerDown(30, 30, finger: 2);
        Frame();
        // Only the new finger counts. The first two were never lifted, but the spinner has ended
        // their touches.
        Assert.Equal(1, Input.TouchCount);
    }

    [Fact]
    public void ARefusalIsAskedAgainAndAYesIsRemembered()
    {
        var service = CoreServices.Get<IPermissionsService>()!;
        var answers = new List<bool>();
        service.Updated += permission => answers.Add(service.IsAllowed(permission));

        service.Request(new Permission("Permission.Camera"));
        Frame();
        Tap("No");
        service.Request(service.Camera);
        // The bounds are measured from the middle of the screen, so half of 1366 x 768 is added to
        // get pixels from the corner.
        var allow = Permissions.NativeOkButtonBounds.Center + new Vector3(683, 384, 0);
        Tap(allow.X, allow.Y);
        // Already allowed, so this request shows no dialog and adds no third answer.
        service.Request(service.Camera);
        Frame();

        Assert.Equal([false, true], answers);
        Assert.Empty(ShownTexts);
        // Writing the preferences out and opening them again proves that the answer is read from
        // storage and not from memory.
        Preferences.Flush();
        Preferences.Open(DataFolder);
        Assert.True(service.IsAllowed(service.Camera));
        Assert.False(service.IsAllowed(service.Microphone));
        Assert.Equal(PermissionStatusType.Granted, Permissions.GetDeviceStatus(PermissionMediaType.Storage));
    }

    [Fact]
    public void RequestsShareOneDialogAndItsAnswerPassesAMenuOfTheSameName()
    {
        var service = CoreServices.Get<IPermissionsService>()!;
        var answers = 0;
        service.Updated += _ => answers++;
        Permissions.PrewarmInstance();
        // An object with the same name as the permission handler must not catch the answer meant
        // for it.
        _ = new SceneObject(nameof(Permissions));

        service.Request(service.Camera);
        service.Request(service.Camera);
        Frame();
        Tap("Allow");

        Assert.Equal(1, answers);
        Assert.Empty(ShownTexts);
    }

    [Fact]
    public void TheGuideSurroundsThePopupAndHearsTheAnswer()
    {
        // An orthographic size of 384 is half the screen's height, so one world unit equals one
        // pixel and the positions can be compared with the popup's bounds.
        var camera = new SceneObject("Camera").AddComponent<Camera>(static camera =>
            (camera.IsOrthographic, camera.OrthographicSize) = (true, 384)
        );
        CameraManager.Init();
        CameraManager.Instance.RegisterCamera("GUICamera", camera, applyAspect: false);
        var guide = new SceneObject("Guide").AddComponent<CountingGuide>(static guide =>
        {
            (guide.TopText, guide.BottomText, guide.LeftText, guide.RightText) = (Box(), Box(), Box(), Box());
            guide.Arrow = new SceneObject("Arrow");
        });
        Frame();

        var (popup, arrow) = (Permissions.NativePopupBounds, guide.Arrow!.Transform);
        // The lower edge of the top text meets the popup's upper edge, and the right edge of the
        // left text meets its left side.
        Assert.Equal(popup.Max.Y, guide.TopText.Transform.Position.Y - guide.TopText.Size.Y / 2, 0.01);
        Assert.Equal(popup.Min.X, guide.LeftText.Transform.Position.X + guide.LeftText.Size.X / 2, 0.01);
        // The dot product of two unit vectors is 1 only when they point the same way, so the arrow
        // aims at the button's centre.
        Assert.Equal(
            1,
            Vector3.Dot(arrow.Up, Vector3.Normalize(Permissions.NativeOkButtonBounds.Center - arrow.Position)),
            0.001
        );

        Tap("Allow");
        Assert.Equal(1, guide.Completions);
        // With the permission already given, loading the view completes the guide at once, without
        // another tap.
        guide.OnViewLoaded([]);
        Assert.Equal(2, guide.Completions);

        static BoxCollider Box() => new SceneObject("Text").AddComponent<BoxCollider>();
    }

    /// <summary>
    /// A backslash followed by n becomes a real line break. A message that is null or no string
    /// counts as absent, and the text left over moves to the single place.
    /// </summary>
    [Theory]
    [InlineData("Hello", "One\\ntwo", "Hello|One\ntwo|")]
    [InlineData(null, "Alone", "||Alone")]
    [InlineData("Alone", 7, "||Alone")]
    public void ADialogViewShowsALoneTextInItsOwnPlace(object? title, object? message, string expected)
    {
        var view = new SceneObject("View").AddComponent<DialogView>(static view =>
            (view.Title, view.Message, view.SingleMessage) = (Mesh(), Mesh(), Mesh())
        );

        view.OnViewLoaded(
            new()
            {
                ["TITLE"] = title,
                ["MESSAGE"] = message,
                ["IS_LOCALIZED"] = true,
            }
        );

        Assert.Equal(expected, $"{view.Title!.Text}|{view.Message!.Text}|{view.SingleMessage!.Text}");

        // Each mesh starts with sample text, so an empty result shows that the view cleared it.
        static TextMesh Mesh() => new SceneObject("Text").AddComponent<TextMesh>(static mesh => mesh.Text = "Sample");
    }

    private sealed class CountingGuide : PermissionsGuide
    {
        public int Completions { get; private set; }

        public override void OnPermissionsComplete() => Completions++;
    }

    private static class Drive
    {
        public static long Free { get; set; }

        public static long getAvailableFreeSpace() => Free;
    }
}

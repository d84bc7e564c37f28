/*
 * Assembles the scene that plays a video: one root object carries the player, its sound and camera
 * targets, and the view that joins the player to the controls. Events of the player switch the
 * black bars on and off. The controls are on an overlay canvas and start transparent and
 * untouchable, except for a button across the whole background, which has no fader.
 */
using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Films;

/// <summary>A video in front of everything on the screen, with its controls above it.</summary>
[SceneName("VideoPlayer")]
internal sealed class VideoPlayerScene : SceneRecipe
{
    protected override void Build()
    {
        var root = new SceneObject("VideoPlayer");
        var player = root.AddComponent<TavroVideoPlayer>(player =>
        {
            // Player, sound target and camera target are all on the root. The near clip plane puts
            // the video in front of what its camera draws.
            player._player = root.AddComponent<VideoPlayer>();
            player._audioTarget = root.AddComponent<AudioManagerTarget>();
            player._videoTarget = root.AddComponent<CameraVideoTarget>(static target =>
                target._cameraPlane = CameraVideoTarget.CameraPlane.NearClip
            );
        });

        // Black bars beside a video with another aspect ratio. Until its first frame, the screen below stays visible.
        var bars = ScreenParts.AddCover(root.Transform, "Bars", Color.Black, 0).SceneObject;
        bars.SetActive(false);
        // Frames may arrive repeatedly, but showing bars that are already visible changes nothing.
        // Skipping and errors hide them again, so that no black cover stays behind.
        player.FrameReady += (_, _) => bars.SetActive(true);
        player.PlaybackSkipped += _ => bars.SetActive(false);
        player.ErrorReceived += (_, _) => bars.SetActive(false);

        var controls = AddControls(root.Transform);
        // Comes last because the view needs both the finished player and the finished controls.
        root.AddComponent<VideoPlayerView>(view => (view.Player, view.Controls) = (player, controls));
    }

    private static VideoPlayerControls AddControls(Transform root)
    {
        var canvas = CanvasScreen.AddCanvas(root);
        // An overlay canvas is drawn after the cameras, so the controls stay above a video on the
        // near clip plane. The shield below gets a second canvas, which does not receive this
        // setting.
        canvas.GetComponent<TUICanvas>()!._renderModeOnActivation = CanvasRenderMode.ScreenSpaceOverlay;
        CanvasScreen.AddEventSystem(root, canvas);
        CanvasScreen.AddCanvas(root).AddShield();

        return canvas.AddComponent<VideoPlayerControls>(controls =>
        {
            var anywhere = canvas.AddBackgroundButton();
            // This button wraps the background and gets no fader, because it has no picture that
            // could fade.
            controls._fullscreenButton = anywhere.AddComponent<VideoPlayerButton>(button => button._button = anywhere);
            controls._skipButton = AddButton(canvas, "Skip", -100, TextAnchor.LowerRight);
            controls._pauseButton = AddButton(canvas, "Pause", 100, TextAnchor.LowerLeft);
            controls._videoSlider = AddSlider(canvas);
        });
    }

    /// <summary>
    /// Adds a plain slider. The sliders of the settings have a knob that sets its own colours and would not fade.
    /// </summary>
    private static VideoPlayerSlider AddSlider(RectTransform canvas)
    {
        // Anchored along the bottom edge. The insets -107 and 83 make a band from 83 to 107, which
        // is 24 high and centred on 95, the height of the buttons. The 220 at either side keeps it
        // clear of them.
        var way = canvas.AddRect("Position").Between(Vector2.Zero, Vector2.UnitX, new Insets(220, -107, 220, 83));
        var track = way.AddPlate(Color.White, 12);
        var (filled, handle) = (way.AddRect("Fill"), way.AddRect("Handle").At(0, 0, 64, 64));
        // The corner radii are half the heights, 12 of 24 and 32 of 64, so the bar has round ends
        // and the knob is a circle.
        var (fill, knob) = (filled.AddPlate(Paper.Blue, 12), handle.AddPlate(Paper.Blue, 32));
        var slider = way.AddComponent<TUISlider>(slider =>
        {
            (slider.Fill, slider.Handle, slider.Navigation) = (filled, handle, default);
            (slider._background, slider._fill, slider._handle) = (track, fill, knob);
        });
        // One fader holds track, fill and knob, so the slider appears and disappears as a whole.
        return way.AddComponent<VideoPlayerSlider>(control =>
            (control._slider, control._graphicFader) = (slider, AddFader(way, track, fill, knob))
        );
    }

    private static VideoPlayerButton AddButton(RectTransform canvas, string name, float x, TextAnchor corner)
    {
        // The image has no sprite yet; the sprites of the buttons belong to the `VideoResource`.
        // The offset is measured from the given corner, so a button on the right needs a negative
        // x.
        var picture = canvas.AddImage(name, null, Color.White).At(x, 95, 130, 130, corner);
        picture.PreservesAspect = true;
        var key = picture.AddComponent<TUIButton>(key => (key.TargetGraphic, key.Navigation) = (picture, default));
        return picture.AddComponent<VideoPlayerButton>(button =>
            (button._button, button._graphicFader) = (key, AddFader(picture, picture))
        );
    }

    /// <summary>Adds a fader that hides a control at first.</summary>
    private static GraphicFader AddFader(Component control, params Graphic[] graphics) =>
        control.AddComponent<GraphicFader>(fader =>
        {
            // The graphics must be set before the two calls that act on them. Transparency alone
            // would not stop a control from catching touches, so raycasts are switched off too.
            fader._targetGraphics = graphics;
            fader.SetAlpha(0);
            fader.SetTargetGraphicRaycastsEnabled(false);
        });
}

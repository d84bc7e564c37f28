using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Films;

/// <summary>A video before all else that is on the screen, with its controls above it.</summary>
[SceneName("VideoPlayer")]
internal sealed class VideoPlayerScene : SceneRecipe
{
    protected override void Build()
    {
        var root = new SceneObject("VideoPlayer");
        var player = root.AddComponent<TavroVideoPlayer>(player =>
        {
            player._player = root.AddComponent<VideoPlayer>();
            player._audioTarget = root.AddComponent<AudioManagerTarget>();
            player._videoTarget = root.AddComponent<CameraVideoTarget>(static target =>
                target._cameraPlane = CameraVideoTarget.CameraPlane.NearClip
            );
        });

        // Bars beside a picture of another shape; while there is no picture, the screen below stays in sight.
        var bars = ScreenParts.AddCover(root.Transform, "Bars", Color.Black, 0).SceneObject;
        bars.SetActive(false);
        player.FrameReady += (_, _) => bars.SetActive(true);
        player.PlaybackSkipped += _ => bars.SetActive(false);
        player.ErrorReceived += (_, _) => bars.SetActive(false);

        var controls = AddControls(root.Transform);
        root.AddComponent<VideoPlayerView>(view => (view.Player, view.Controls) = (player, controls));
    }

    private static VideoPlayerControls AddControls(Transform root)
    {
        var canvas = CanvasScreen.AddCanvas(root);
        canvas.GetComponent<TUICanvas>()!._renderModeOnActivation = CanvasRenderMode.ScreenSpaceOverlay;
        canvas.GetComponent<TUICanvas>()!.SetRenderMode(CanvasRenderMode.ScreenSpaceOverlay);
        CanvasScreen.AddEventSystem(root, canvas);
        CanvasScreen.AddCanvas(root).AddShield();

        return canvas.AddComponent<VideoPlayerControls>(controls =>
        {
            var anywhere = canvas.AddBackgroundButton();
            controls._fullscreenButton = anywhere.AddComponent<VideoPlayerButton>(button => button._button = anywhere);
            controls._skipButton = AddButton(canvas, "Skip", -100, TextAnchor.LowerRight);
            controls._pauseButton = AddButton(canvas, "Pause", 100, TextAnchor.LowerLeft);

            var slider = canvas.AddSlider("Position");
            slider.Between(Vector2.Zero, Vector2.UnitX, new Insets(190, -128, 190, 62));
            controls._videoSlider = slider.AddComponent<VideoPlayerSlider>(control =>
                (control._slider, control._graphicFader) = (slider, AddFader(slider))
            );
        });
    }

    private static VideoPlayerButton AddButton(RectTransform canvas, string name, float x, TextAnchor corner)
    {
        var picture = canvas.AddImage(name, null, Color.White).At(x, 95, 130, 130, corner);
        picture.PreservesAspect = true;
        var key = picture.AddComponent<TUIButton>(key => key.TargetGraphic = picture);
        return picture.AddComponent<VideoPlayerButton>(button =>
            (button._button, button._graphicFader) = (key, AddFader(picture))
        );
    }

    /// <summary>Hides a control until it is asked for. What is clear stays so, and takes its touches through the others.</summary>
    private static GraphicFader AddFader(Component control)
    {
        var graphics = control.SceneObject.GetComponentsInChildren<Graphic>(includeInactive: true).ToList();
        graphics.ForEach(static graphic => graphic.IsRaycastTarget = false);
        return control.AddComponent<GraphicFader>(fader =>
        {
            fader._targetGraphics = [.. graphics.Where(static graphic => graphic.Color.A > 0)];
            fader.SetAlpha(0);
        });
    }
}

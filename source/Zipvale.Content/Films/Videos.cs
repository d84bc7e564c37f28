/*
 * Registers the game's videos by resource path, each with a factory that creates its
 * `VideoResource`. The splash and the intro go through `FullScreen` and `Create`, which add button
 * sprites and frame skipping. The films on the track cards have neither and carry only a clip.
 */
using Zipvale.Content.Canvases;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Framework.VideoPlayerViewTelemetry;

namespace Zipvale.Content.Films;

/// <summary>The game's videos. Their clips are in "Films", and are made by "workshop/films/shoot".</summary>
internal sealed class Videos : AssetGroup
{
    /// <summary>
    /// The same name forms the resource path after "Videos/" and the clip's path after "Films/", so
    /// both change together.
    /// </summary>
    public const string Splash = "Videos/" + TavroIntroVideoName;
    public const string Intro = "Videos/" + GameIntroVideoName;

    public override void Register()
    {
        Resources.Register(Splash, static () => FullScreen(TavroIntroVideoName));
        Resources.Register(Intro, static () => FullScreen(GameIntroVideoName));
        foreach (var (track, id) in GameConstants.TRACK_IDS_TO_TRACK_SELECTION_VIDEO_RESOURCE_GUID)
        {
            // Looked up during registration, so a track without a scene name fails at once, while
            // the clip is loaded only inside the factory.
            var clip = "Films/Tracks/" + GameConstants.TRACK_IDS_TO_SCENE_NAME[track];
            Resources.Register(
                TrackCard.VideoPath + id,
                () => DataAsset.Create<VideoResource>(video => video.Clip = Resources.Load<VideoClip>(clip))
            );
        }
    }

    /// <summary>A video with the game's own buttons. Slow devices skip frames to keep up with the sound.</summary>
    public static VideoResource Create(string clip) =>
        DataAsset.Create<VideoResource>(video =>
        {
            video.Clip = Resources.Load<VideoClip>(clip);
            video.SkipOnDrop = true;
            (video.SkipButtonSprite, video.SkipButtonSpriteOnPress) = (Button("Skip_Up"), Button("Skip_Press"));
            (video.PauseButtonSprite, video.PauseButtonSpriteOnPress) = (Button("Pause_Up"), Button("Pause_Press"));
            (video.PlayButtonSprite, video.PlayButtonSpriteOnPress) = (Button("Play_Up"), Button("Play_Press"));
        });

    private static VideoResource FullScreen(string name)
    {
        // `FitOutside` fills the screen and cuts off what extends beyond it.
        var video = Create("Films/" + name);
        video.AspectRatio = ScalingMode.FitOutside;
        return video;
    }

    private static Sprite Button(string name) => CanvasParts.AtlasSprite("Buttons", name);
}

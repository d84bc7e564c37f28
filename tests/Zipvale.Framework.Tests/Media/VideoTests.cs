using System.IO.Compression;
using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Tests.TestFilm;

namespace Zipvale.Framework.Tests.Media;

public sealed class VideoTests : CanvasTest
{
    private readonly SceneObject _holder;
    private readonly VideoResource _video;

    public VideoTests()
    {
        _holder = new SceneObject("Player");
        _video = DataAsset.Create<VideoResource>(static video => video.Clip = Clip());
    }

    [Theory]
    [InlineData(ScalingMode.NoScaling, 4, 4, 1920, 1080)]
    [InlineData(ScalingMode.FitVertically, 4, 9, 16, 9)]
    [InlineData(ScalingMode.FitHorizontally, 16, 4, 16, 9)]
    [InlineData(ScalingMode.FitInside, 4, 4, 4, 2.25f)]
    [InlineData(ScalingMode.FitInside, 40, 9, 16, 9)]
    [InlineData(ScalingMode.FitOutside, 4, 9, 16, 9)]
    [InlineData(ScalingMode.FitOutside, 16, 4, 16, 9)]
    [InlineData(ScalingMode.Stretch, 4, 4, 4, 4)]
    [InlineData((ScalingMode)6, 3, 5, 3, 5)]
    public void ATargetTakesThePicturesShape(ScalingMode mode, float x, float y, float width, float height)
    {
        _holder.Transform.LocalScale = new Vector3(x, y, 7);
        _holder
            .AddComponent<MeshRendererVideoTarget>(target => target.Renderer = _holder.AddComponent<MeshRenderer>())
            .Resize(new Vector2(1920, 1080), mode);
        Assert.True(Vector3.Distance(new Vector3(width, height, 7), _holder.Transform.LocalScale) < 1e-3f);
    }

    [Fact]
    public void ARenderTextureIsReplacedOnceAndThePlayerFollows()
    {
        var target = _holder.AddComponent<RenderTextureVideoTarget>(static target => target._texture = new(101, 101));
        var replaced = 0;
        target.Modified += _ => replaced++;
        _video._sendFrameReadyEvents = true;
        var player = AddPlayer(target);
        player.Play(_video);
        Run(1);
        Assert.Equal((1, new Vector2(101, 50)), (replaced, target.GetTargetSize()));
        Assert.Same(target.TargetTexture, player._player!.TargetTexture);
    }

    [Theory]
    [InlineData(false, false, "frame completed", 1)]
    [InlineData(true, false, "frame looped looped", 2)]
    [InlineData(false, true, "frame skipped", 0)]
    public void OnlyTheEndCountsAsAViewing(bool isLooping, bool skips, string expected, int count)
    {
        List<string> recorded = [];
        var player = AddPlayer();
        player.FrameReady += (_, _) => recorded.Add("frame");
        player.PlaybackCompleted += _ => recorded.Add("completed");
        player.PlaybackLooped += _ => recorded.Add("looped");
        player.PlaybackSkipped += _ => recorded.Add("skipped");
        _video.IsLooping = isLooping;
        player.Play(_video);
        Run(0.5);
        if (skips)
        {
            player.Skip();
        }

        Run(2);
        Assert.Equal((expected, count), (string.Join(' ', recorded), Preferences.GetInt("Test_ViewCount")));
    }

    [Fact]
    public void TheFocusPausesAndResumesIt()
    {
        var player = AddPlayer();
        player.Play(_video);
        Run(0.6);
        Application.SetFocus(false);
        Run(0.1);
        Assert.Equal((0, true), (Run(2), player.IsPaused));
        Application.SetFocus(true);
        Assert.True(Run(0.1) > 0.4f);
        Assert.Equal(0.66, player.NormalizedTime, 0.05);

        // Whoever wants to resume it meanwhile has to wait.
        Application.SetFocus(false);
        player.Resume();
        Run(0.1);
        Assert.Equal((0, true), (Run(0.2), player.IsPaused));
        Application.SetFocus(true);
        Assert.False(player.IsPaused);

        player.Pause();
        Application.SetFocus(false);
        Application.SetFocus(true);
        Assert.True(player.IsPaused);
    }

    [Fact]
    public void PlayingAPausedVideoStartsItAgainWithItsSound()
    {
        var source = _holder.AddComponent<AudioSource>();
        var player = AddPlayer(audio: _holder.AddComponent<AudioSourceTarget>(target => target.AudioSource = source));
        _video.AudioClip = new AudioClip("Music", new float[96000], 1, 48000);
        var started = 0;
        player.PlaybackStarted += _ => started++;
        player.Play(_video);
        Run(0.6);
        player.Pause();
        player.Play(_video);
        Run(0.3);
        Assert.Equal((2, true), (started, source.IsPlaying));
        Assert.InRange(player.NormalizedTime, 0.1f, 0.3f);
    }

    [Fact]
    public void ViewsCountUnderTheClipsNameWhateverTheAssetIsCalled()
    {
        var clip = _video.Clip!;
        Resources.Register("Videos/Trailer", () => DataAsset.Create<VideoResource>(video => video.Clip = clip));
        Assert.Equal("Test_ViewCount", Resources.Require<VideoResource>("Videos/Trailer").ViewCountKey);
        Assert.Equal("Test", clip.Name);
    }

    [Fact]
    public void ASeparateSoundFollowsASeek()
    {
        var source = _holder.AddComponent<AudioSource>();
        var player = AddPlayer(audio: _holder.AddComponent<AudioSourceTarget>(target => target.AudioSource = source));
        _video.AudioClip = new AudioClip("Music", new float[96000], 1, 48000);
        _video.AudioTracks[0]!.Volume = 0.5f;
        player.Play(_video);
        Run(0.1);
        player.NormalizedTime = 0.6f;
        Assert.Equal(0.25, Run(0.06), 0.03);
        Assert.Equal(1.26, source.Time, 0.03);
    }

    [Fact]
    public void ASeparateSoundMovesToAnotherSource()
    {
        var (source, other) = (_holder.AddComponent<AudioSource>(), _holder.AddComponent<AudioSource>());
        var target = _holder.AddComponent<AudioSourceTarget>(target => target.AudioSource = source);
        var player = AddPlayer(audio: target);
        _video.AudioClip = new AudioClip("Voice", new float[48000], 1, 48000);
        player.Play(_video);
        Run(0.2);
        target.AudioSource = other;
        target.NotifyModified();
        Run(0.1);
        Assert.Equal((false, true), (source.IsPlaying, other.IsPlaying));
    }

    [Fact]
    public void ASeparateSoundStartsAtTheVideosPositionEvenIfItIsReplaced()
    {
        var source = _holder.AddComponent<AudioSource>();
        var target = _holder.AddComponent<AudioSourceTarget>(target => target.AudioSource = source);
        var player = AddPlayer(audio: target);
        _video._startTime = 0.4;
        _video.AudioClip = new AudioClip("Voice", new float[48000], 1, 48000);
        player.Play(_video);
        Run(0.2);
        Assert.Equal(player.NormalizedTime, source.Time, 0.05);

        _video.AudioClip = new AudioClip("Karaoke", new float[48000], 1, 48000);
        target.NotifyModified();
        Run(0.1);
        Assert.True(source.IsPlaying);
        Assert.Equal(player.NormalizedTime, source.Time, 0.05);

        player.Pause();
        _video.AudioClip = new AudioClip("Silence", new float[48000], 1, 48000);
        target.NotifyModified();
        Run(0.1);
        Assert.False(source.IsPlaying);
        player.Resume();
        Run(0.1);
        Assert.True(source.IsPlaying);
        Assert.Equal(player.NormalizedTime, source.Time, 0.05);
    }

    [Fact]
    public void ThePauseButtonPausesTheNextVideoToo()
    {
        new SceneObject("Events").AddComponent<TUIEventSystem>();
        var key = Control<TUIButton>();
        var button = _holder.AddComponent<VideoPlayerButton>(button => button._button = key);
        var view = _holder.AddComponent<VideoPlayerView>(view =>
            (view.Player, view.Controls) = (
                AddPlayer(),
                _holder.AddComponent<VideoPlayerControls>(controls => controls._pauseButton = button)
            )
        );
        view.Play(_video);
        Run(0.1);
        Act("tap 50 50");
        Assert.True(view.Player!.IsPaused);
        view.Play(DataAsset.Create<VideoResource>(static video => video.Clip = Clip()));
        Run(0.1);
        Act("tap 50 50");
        Assert.True(view.Player!.IsPaused);
    }

    [Theory]
    [InlineData("eng fre", "FRE", 1)]
    [InlineData("fre fre", "fre", 1)]
    [InlineData("eng fre", "", 65535)]
    [InlineData("eng", "fre", 65535)]
    [InlineData("eng fre ger", "ger", 65535)]
    public void ATrackIsFoundByItsEntry(string entries, string language, int index)
    {
        _video.SetAudioTracks(entries.Split(' ').Select(static tag => new VideoAudioTrackData { Language = tag }));
        _video.Clip = _video.Clip;
        Assert.Equal(index, _video.GetAudioLanguageIndex(language));
    }

    [Fact]
    public void ACopyKeepsTheClipsNameAndTracks()
    {
        var copy = DataAsset.Copy(_video);
        Assert.Equal(("Test", "Track 1 (1 ch, 48000 Hz) [fre]"), (copy.Name, copy.AudioTracks[1]!.Name));
    }

    [Fact]
    public void ABundlesClipIsLoadedOnceAndGoesWithIt()
    {
        var folder = Directory.CreateDirectory(Path.Combine(DataFolder, "Android")).FullName;
        using (var zip = ZipFile.Open(Path.Combine(folder, "films.zip"), ZipArchiveMode.Create))
        {
            zip.CreateEntryFromFile(TestFilm.File, "Trailer.mkv");
        }

        var video = DataAsset.Create<AssetBundleVideoResource>(static video =>
            (video._assetBundlePath, video._assetKey) = ("${platform}/films.zip", "Trailer")
        );
        Assert.Equal(10, video.Clip!.FrameCount);
        Assert.Same(video.Clip, DataAsset.Copy(video).Clip);
        video.Dispose();
        Assert.Null(AssetBundleVideoResource.GetLoadedAssetBundle("FILMS"));
    }

    private TavroVideoPlayer AddPlayer(VideoTarget? picture = null, AudioTarget? audio = null) =>
        _holder.AddComponent<TavroVideoPlayer>(player =>
        {
            player._player = _holder.AddComponent<VideoPlayer>();
            (player._videoTarget, player._audioTarget) = (
                picture,
                audio.OrNull() ?? _holder.AddComponent<AudioDeviceTarget>()
            );
        });
}

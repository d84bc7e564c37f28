using System.Net;
using Zipvale.Engine.Tests.Drawing;
using static Zipvale.Tests.TestFilm;

namespace Zipvale.Engine.Tests.Video;

public sealed class VideoPlayerTests : WorldTest
{
    private readonly List<string> _recorded = [];
    private readonly VideoPlayer _player;

    public VideoPlayerTests()
    {
        _player = new SceneObject("Player").AddComponent<VideoPlayer>();
        _player.Clip = Clip();
        _player.PrepareCompleted += _ => _recorded.Add("prepared");
        _player.Started += _ => _recorded.Add("started");
        _player.EndReached += _ => _recorded.Add("end");
        _player.SeekCompleted += _ => _recorded.Add("sought");
        _player.ErrorReceived += (_, _) => _recorded.Add("error");
    }

    [Fact]
    public void AClipKnowsItsFile()
    {
        var clip = _player.Clip!;
        Assert.Equal((32, 16, 10, 2), (clip.Width, clip.Height, clip.FrameCount, clip.AudioTrackCount));
        Assert.Equal(1, clip.Length, 0.01);
        Assert.Equal(
            ("fre", 1, 48000u),
            (clip.GetAudioLanguage(1), clip.GetAudioChannelCount(1), clip.GetAudioSampleRate(1))
        );
    }

    [Theory]
    [InlineData(false, "prepared started end")]
    [InlineData(true, "prepared started end end")]
    public void ItReportsEveryEnd(bool isLooping, string recorded)
    {
        _player.IsLooping = isLooping;
        _player.Play();
        Run(2.5);
        Assert.Equal((recorded, isLooping), (string.Join(' ', _recorded), _player.IsPlaying));
    }

    [Theory]
    [InlineData(VideoTimeUpdateMode.AudioClock)]
    [InlineData(VideoTimeUpdateMode.GameTime)]
    public void SoundAndPictureStayTogetherThroughAPause(VideoTimeUpdateMode clock)
    {
        _player.TimeUpdateMode = clock;
        _player.Play();
        Run(0.3);
        _player.Pause();
        Assert.Equal(0, Run(2), 0.01);
        _player.Play();
        while (Run(0.02) < 0.2f && _player.IsPlaying) { }

        Assert.Equal(0.5, _player.Time, 0.03);
        Assert.Equal(["prepared", "started"], _recorded);
    }

    [Fact]
    public void PlayedAgainItBeginsWithTheTrackThatWasChosenSince()
    {
        _player.Play();
        Run(1.5);
        // A scripted run would wait for the track.
        Time.IsScripted = false;
        _player.SetDirectAudioVolume(1, 1);
        _player.Play();
        Frame(0);
        Await(() => _recorded.Count == 5);
        Assert.Equal("prepared started end prepared started", string.Join(' ', _recorded));
    }

    [Fact]
    public void ASeekMovesBoth()
    {
        _player.Play();
        Run(0.1);
        _player.Time = 0.7;
        Assert.Equal(0.5, Run(0.04), 0.05);
        Assert.Equal((7, "sought"), (_player.Frame, _recorded[^1]));
    }

    [Theory]
    [InlineData(true, 5)]
    [InlineData(false, 1)]
    public void AfterAHaltItDropsFramesOrSetsItsClockBack(bool skips, int frame)
    {
        (_player.SkipsLateFrames, var events) = (skips, "");
        _player.FrameDropped += _ => events += "dropped";
        _player.ClockResynced += (_, _) => events += "resynced";
        _player.Play();
        Run(0.02);
        Mixer.Render(new float[Mixer.Frequency]);
        Run(0.02);
        Assert.Equal((frame, skips ? "dropped" : "resynced"), (_player.Frame, events));
    }

    [Theory]
    [InlineData(HttpStatusCode.OK, "prepared started end")]
    [InlineData(HttpStatusCode.NotFound, "error")]
    public void AnAddressIsFetchedFirst(HttpStatusCode status, string recorded)
    {
        AnswerRequests(_ => new HttpResponseMessage(status) { Content = new ByteArrayContent(Bytes()) });
        (_player.Source, _player.Url) = (VideoSource.Url, "https://films.example/advert.mp4?key=secret");
        _player.Play();
        Await(() => _recorded.Count > 0);
        Run(1.2);
        Assert.Equal(recorded, string.Join(' ', _recorded));
        Assert.DoesNotContain(Logged, static line => line.Contains("secret"));
    }

    [Fact]
    public void APlayingVideoAllocatesNothing()
    {
        _player.Play();
        Run(0.3);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(0.5);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>Checksums find most damage. A film that passes them plays to its end or reports an error.</summary>
    [Fact]
    public void NoDamageCrashesOrHangs()
    {
        var (random, whole, refused) = (new Random(1), Bytes(), 0);
        for (var i = 0; i < 10_000; i++)
        {
            var bytes = whole[..(i % 10 == 0 ? random.Next(whole.Length) : whole.Length)];
            for (var left = random.Next(1, 4); left > 0 && bytes.Length > 0; left--)
            {
                bytes[random.Next(i % 2 == 0 ? bytes.Length : 500)] ^= (byte)random.Next(1, 256);
            }

            try
            {
                _player.Clip = Clip(bytes);
            }
            catch (InvalidDataException)
            {
                refused++;
                continue;
            }

            _recorded.Clear();
            (_player.TimeUpdateMode, _player.PlaybackSpeed) = (VideoTimeUpdateMode.GameTime, 50);
            _player.Play();
            Frames(25);
            Assert.Contains(_recorded[^1], (string[])["end", "error"]);
        }

        Assert.InRange(refused, 5000, 10_000);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Exception", StringComparison.Ordinal));
    }

    [Fact]
    public void ADamagedPictureIsAnError()
    {
        var film = MatroskaReader.Read(Bytes());
        film.Frames[0] = film.Frames[0] with { Jpeg = new byte[20] };
        _player.Clip = new VideoClip(film) { Name = "Torn" };
        _player.Play();
        Run(0.1);
        Assert.Equal(["prepared", "error"], _recorded);
        Assert.Equal(["Error: The video Torn cannot be played: its picture 0 is damaged."], Logged);
    }
}

public sealed class VideoPictureTests : DrawingTest
{
    [Theory]
    [InlineData(VideoRenderMode.CameraFarPlane, true)]
    [InlineData(VideoRenderMode.CameraNearPlane, false)]
    public void OnACameraItStandsUprightBehindOrBeforeAll(VideoRenderMode mode, bool isSquareSeen)
    {
        var camera = FlatCamera(author: static camera => camera.BackgroundColor = Color.Black);
        Square(Color.White, default, size: 1);
        Play(player => (player.RenderMode, player.TargetCamera) = (mode, camera));

        var pixels = Graphics.ReadPixels();
        AssertNear(new Color32(255, 0, 0), pixels[Width / 4 + Height * 3 / 4 * Width]);
        AssertNear(new Color32(100, 100, 100), pixels[Width / 4 + Height / 4 * Width]);
        AssertNear(new Color32(0, 0, 0), pixels[Width / 4]);
        Assert.Equal(isSquareSeen, pixels[Width / 2 + Height / 2 * Width] == Color32.White);
    }

    [Fact]
    public void InARenderTextureItIsFitted()
    {
        var texture = new RenderTexture(16, 16, hasDepth: false);
        Play(player => (player.RenderMode, player.TargetTexture) = (VideoRenderMode.RenderTexture, texture));

        var pixels = texture.ReadPixels();
        Assert.Equal(default, pixels[8]);
        AssertNear(new Color32(100, 100, 100), pixels[8 + 5 * 16]);
    }

    [Fact]
    public void OnARendererItLeavesTheSharedMaterialAlone()
    {
        var square = Square(Color.White, default);
        var shared = square.SharedMaterial!;
        var player = Play(player =>
            (player.RenderMode, player.TargetMaterialRenderer) = (VideoRenderMode.MaterialOverride, square)
        );
        Assert.Same(player.Texture, square.SharedMaterial!.MainTexture);
        Assert.NotSame(player.Texture, shared.MainTexture);
    }

    private static VideoPlayer Play(Action<VideoPlayer> author)
    {
        var player = new SceneObject("Player").AddComponent(author);
        player.Clip = Clip();
        player.Play();
        Run(0.46);
        return player;
    }
}

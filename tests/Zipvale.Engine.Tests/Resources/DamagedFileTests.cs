using SDL;

namespace Zipvale.Engine.Tests.Files;

/// <summary>Missing or damaged files are logged once and skipped, and the game continues.</summary>
public sealed class DamagedFileTests : WorldTest
{
    private static readonly byte[] s_sound = File.ReadAllBytes(
        Path.Combine(ProgramFolders.Assets[0], "Audio/SFX/Whistle_Voren.ogg")
    );

    private readonly AudioSource _source;

    public DamagedFileTests() => _source = new SceneObject("Source").AddComponent<AudioSource>();

    /// <summary>Runs a test in which this file is the game's only asset.</summary>
    private static void With(string file, byte[] content, Action test)
    {
        var before = Resources.Folders;
        var folder = Path.Combine(DataFolder, "assets");
        var path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
        Resources.UseFolders(folder);
        try
        {
            test();
        }
        finally
        {
            Resources.UseFolders([.. before]);
        }
    }

    private static byte[] Changed(int at, byte value)
    {
        var copy = s_sound.ToArray();
        copy[at] = value;
        return copy;
    }

    public static TheoryData<string, byte[]> Ruins =>
        new()
        {
            { "empty", [] },
            { "a text", "This is no sound."u8.ToArray() },
            { "only a beginning", s_sound[..100] },
            { "no channels", Changed(s_sound.AsSpan().IndexOf("vorbis"u8) + 10, 0) },
            { "hours in a few bytes", Changed(s_sound.AsSpan().LastIndexOf("OggS"u8) + 10, 0x7F) },
        };

    [Theory]
    [MemberData(nameof(Ruins))]
    public void ADamagedSoundIsLoggedOnceAndSkipped(string how, byte[] content) =>
        With(
            $"Ruined {how}.ogg",
            content,
            () =>
            {
                for (var i = 0; i < 3; i++)
                {
                    var clip = Resources.Load<AudioClip>("Ruined " + how);
                    Assert.Null(clip);
                    _source.Clip = clip;
                    _source.Play();
                    _source.PlayOneShot(clip);
                    Frame();
                    Mixer.Render(new float[4800]);
                    Assert.False(_source.IsPlaying);
                }

                Assert.StartsWith($"Error: The resource Ruined {how} cannot be read: ", Assert.Single(Logged));
            }
        );

    [Fact]
    public void ASoundWhoseMiddleIsDamagedEndsThere()
    {
        // The last page holds the sound's length; many before it are missing.
        byte[] content = [.. s_sound[..(s_sound.Length / 2)], .. s_sound[s_sound.AsSpan().LastIndexOf("OggS"u8)..]];
        With(
            "Torn.ogg",
            content,
            () =>
            {
                _source.Clip = Resources.Load<AudioClip>("Torn");
                _source.Play();
                Frame();
                Mixer.Render(new float[Mixer.Frequency / 10]);
                Assert.True(_source.IsPlaying);
                Mixer.Render(new float[Mixer.Frequency * 10]);
                Assert.False(_source.IsPlaying);
            }
        );
    }

    [Fact]
    public void LettersShowWithoutTheirFontFile() =>
        With(
            "Fonts/Files/Torn.ttf",
            "no letters"u8.ToArray(),
            () =>
            {
                File.WriteAllText(Path.Combine(DataFolder, "assets/Fonts/Torn.font"), "Torn\nAbsent\n");
                Resources.UseFolders([.. Resources.Folders]);
                for (var i = 0; i < 2; i++)
                {
                    var text = new SceneObject("Text").AddComponent<TextMesh>();
                    (text.Font, text.Text) = (Resources.Load<Font>("Fonts/Torn")!, "Zug");
                    Assert.NotEqual(0, text.Bounds.Size.X);
                }

                Assert.Single(Logged, static line => line.StartsWith("Error: The font "));
            }
        );

    [Theory]
    [InlineData("Zipvale/Glow", false)]
    [InlineData("Zipvale/SpriteBlendColor", true)]
    public void OnlyAMissingShaderOfNearlyEverythingEndsTheGame(string name, bool ends) =>
        With(
            "Shaders/Torn.glsl",
            "#pragma"u8.ToArray(),
            () =>
            {
                Assert.Equal(Shader.Missing, new Material(name).Shader);
                Assert.Equal(ends, Application.Failure is not null);
            }
        );

    [Fact]
    public void WithoutASoundDeviceTheGameRunsInSilence()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "none of these");
        Assert.False(Speakers.Start());
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_AUDIO_DRIVER);
        Assert.StartsWith("Warning: There is no sound: ", Assert.Single(Logged));

        _source.Clip = new AudioClip("Silence", new float[Mixer.Frequency], 1, Mixer.Frequency);
        _source.Play();
        Frame();
        SoundOutput.Advance(0.5f);
        Assert.Equal(0.5f, _source.Time, 2);
        SoundOutput.Advance(0.6f);
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void ASoundDeviceThatIsConnectedLaterIsUsed()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy");
        try
        {
            Speakers.OnDeviceAdded();
            Speakers.OnDeviceAdded();
            Assert.False(Mixer.IsDrivenByHand);
        }
        finally
        {
            SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            SDL3.SDL_ResetHint(SDL3.SDL_HINT_AUDIO_DRIVER);
            Mixer.IsDrivenByHand = true;
        }
    }
}

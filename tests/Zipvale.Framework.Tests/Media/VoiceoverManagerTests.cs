using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Media;

public class VoiceoverManagerTests : SoundTest, IDisposable
{
    private readonly List<string> _recorded = [];

    public VoiceoverManagerTests()
    {
        VoiceoverManager.VoiceoverStarted += RecordStarted;
        VoiceoverManager.VoiceoverEnded += RecordEnded;
        VoiceoverManager.VoiceoverIgnored += RecordIgnored;
    }

    private static VoiceoverManager Voices => VoiceoverManager.Instance;

    /// <summary>The name of the line that is playing, or an empty string.</summary>
    private static string Speaking => Audio.NarratorSource.IsPlaying ? Audio.NarratorSource.Clip!.Name : "";

    public new void Dispose()
    {
        VoiceoverManager.VoiceoverStarted -= RecordStarted;
        VoiceoverManager.VoiceoverEnded -= RecordEnded;
        VoiceoverManager.VoiceoverIgnored -= RecordIgnored;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>A line of one second.</summary>
    private static Voiceover Line(string name, int priority = 0, Action<Voiceover>? author = null) =>
        DataAsset.Create<Voiceover>(line =>
        {
            line.Name = name;
            line._clip = Tone(name, 1);
            line._priority = (VoiceoverInterruptPriority)priority;
            author?.Invoke(line);
        });

    private void Say(VoiceoverResource line) => Voices.Play(line, onEnd: _ => _recorded.Add($"{line.Name} called"));

    /// <param name="said">Name and priority of each request, with "+" if it queues, and "!" if it is forced.</param>
    [Theory]
    [InlineData("a0 b1000", "b")]
    [InlineData("a0 b0", "a")]
    [InlineData("a0 b-1000", "a")]
    [InlineData("a0 b-1000!", "b")]
    [InlineData("a0 a0!", "a")]
    [InlineData("a0 b1000+", "a b")]
    [InlineData("a0 b0+ c0+", "a b c")]
    [InlineData("a0 a0+ b0", "a")]
    [InlineData("a0 a0 b-1000", "a")]
    [InlineData("a-1000 b0+ c0+ d1000", "d c")]
    [InlineData("a-1000 b1000+ c0", "b")]
    public void WhoeverMattersMoreIsHeardAndTheOthersWaitOrGiveUp(string said, string heard)
    {
        foreach (var request in said.Split(' '))
        {
            var number = request[1..].TrimEnd('+', '!');
            Say(
                Line(
                    request[..1],
                    int.Parse(number),
                    line => (line._isQueueable, line._isForced) = (request.EndsWith('+'), request.EndsWith('!'))
                )
            );
            Hear(0.1f);
        }

        var words = new List<string>();
        for (var i = 0; i < 50; i++)
        {
            if (Speaking.Length > 0 && (words.Count == 0 || words[^1] != Speaking))
            {
                words.Add(Speaking);
            }

            Hear(0.1f);
        }

        Assert.Equal(heard, string.Join(' ', words));
        Assert.Equal(said.Split(' ').Length, _recorded.Count(static line => line.EndsWith("called")));
    }

    [Fact]
    public void AListenerThatThrowsHoldsUpNoOtherLine()
    {
        Voices.Play(Line("a"), onEnd: static _ => throw new InvalidOperationException("listener"));
        Hear(0.1f);
        Say(Line("b", author: static line => line._isQueueable = true));
        Hear(1.2f);
        Assert.Equal("b", Speaking);
    }

    [Theory]
    [InlineData("queueable")]
    [InlineData("queueable", "forced")]
    [InlineData("resting")]
    public void ALineWhoseClipCannotBeReadEndsAndHoldsUpNoOther(params string[] kinds)
    {
        Say(Line("a"));
        Hear(0.1f);
        foreach (var kind in kinds)
        {
            Say(
                DataAsset.Create<DamagedLine>(line =>
                {
                    line.Name = kind;
                    line._isQueueable = kind == "queueable";
                    line._isForced = kind == "forced";
                    line._disableDuration = kind == "resting" ? 1 : 0;
                })
            );
            Hear(0.1f);
        }

        Hear(1.2f);
        Say(Line("b"));
        Hear(0.2f);
        Assert.Equal("b", Speaking);
        Assert.All(kinds, kind => Assert.Contains($"{kind} called", _recorded));
    }

    [Fact]
    public void ALineRestsAfterItWasHeard()
    {
        var line = Line("hint", author: made => made._disableDuration = 2);
        Say(line);
        Hear(1.2f);
        _recorded.Clear();
        Say(line);
        Hear(0.1f);
        Assert.Equal(["hint ignored", "hint started", "hint called", "hint ended"], _recorded);
        Hear(2);
        Say(line);
        Hear(0.2f);
        Assert.Equal("hint", Speaking);
    }

    [Fact]
    public void DelaysAndSilencesAreKeptAndStandStillInAPause()
    {
        Say(Line("first", author: line => (line._delayDuration, line._postPlaybackDelayDuration) = (0.5f, 1)));
        Hear(0.4f);
        Assert.Equal("", Speaking);
        Voices.Pause();
        Hear(3);
        Voices.Resume();
        Assert.Equal("", Speaking);
        Hear(0.3f);
        Assert.Equal("first", Speaking);
        Hear(1);
        Say(Line("second"));
        Hear(0.8f);
        Assert.Equal("", Speaking);
        Hear(0.3f);
        Assert.Equal("second", Speaking);
    }

    [Fact]
    public void SwitchedOffEverythingIsOverAtOnce()
    {
        Say(Line("first"));
        Hear(0.2f);
        Voices.IsEnabled = false;
        Say(Line("second", author: line => line._delayDuration = 5));
        Hear(0.2f);
        Assert.Equal("", Speaking);
        Assert.Equal(["first called", "second called"], _recorded.Where(static line => line.EndsWith("called")));
    }

    [Fact]
    public void ASequenceSaysAllAndEndsOnce()
    {
        var sequence = DataAsset.Create<VoiceoverSequence>(made =>
        {
            made.Name = "story";
            made._voiceovers = [Line("a"), Line("b"), Line("a")];
        });
        Say(sequence);
        Hear(3.5f);
        Assert.Equal(["story started", "story started", "story started", "story called", "story ended"], _recorded);
        Say(sequence);
        Hear(1.5f);
        Assert.Equal("b", Speaking);
        Voices.StopCurrent();
        Assert.Equal("", Speaking);
        for (var reading = 0; reading < 3; reading++)
        {
            Say(sequence);
            Hear(0.2f);
            Assert.Equal("a", Speaking);
            Hear(reading == 1 ? 3 : 1);
            Voices.Stop(sequence);
        }
    }

    [Fact]
    public void SetsSpeakTheLanguageThatWasAskedForAndLastAsLong()
    {
        SaveManager.PrewarmInstance();
        var localization = new LocalizationService(null);
        CoreServices.Set<ILocalizationService>(localization);
        var line = DataAsset.Create<Voiceover>(static made => made.Name = "CARD_EVOLUTION_FOIL_1");
        var address = DataAsset.Create<AddressableVoiceover>(made => made.Name = line.Name);
        VoiceoverResource[] resources =
        [
            line,
            DataAsset.Create<VoiceoverSequence>(made => made._voiceovers = [line]),
            DataAsset.Create<RandomVoiceover>(made => made._voiceovers = [line]),
            DataAsset.Create<VoiceoverSequence>(made => made._voiceovers = [address]),
            DataAsset.Create<RandomVoiceover>(made => made._voiceovers = [address]),
        ];
        ManagedVoiceover? started = null;
        VoiceoverManager.VoiceoverStarted += Note;
        foreach (var resource in resources)
        {
            foreach (var locale in (string[])["de", "fr"])
            {
                Voices.Play(resource, localeOverride: locale);
                Hear(0.1f);
                var clip = Resources.Load<AudioClip>($"Audio/VO/{locale}/{line.Name}")!;
                Assert.Same(clip, Audio.NarratorSource.Clip);
                started!.Resource.LocaleOverride = "it";
                Assert.Equal(clip.Length, started.PlaybackDuration);
                Hear(8);
            }
        }

        VoiceoverManager.VoiceoverStarted -= Note;

        void Note(ManagedVoiceover voiceover) => started = voiceover;
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]
    public void ASetRemembersWhatItSaid(float coolDown)
    {
        var set = DataAsset.Create<RandomVoiceover>(made =>
        {
            made.Name = "cheer";
            made._voiceovers = [Line("a"), Line("b"), Line("c")];
            (made._randomMode, made._disableDuration) = (RandomVoiceoverMode.PreviousExcluded, coolDown);
        });
        var heard = new List<string>();
        for (var i = 0; i < 9; i++)
        {
            Say(set);
            Hear(0.3f);
            heard.Add(Speaking);
            Hear(1 + 2 * coolDown);
        }

        Assert.Equal(["a", "b", "c"], heard.Take(3).Order());
        Assert.DoesNotContain(heard.Zip(heard.Skip(1)), static pair => pair.First == pair.Second);

        (set._randomMode, set._disableDuration) = (RandomVoiceoverMode.Exhaustive, 0);
        for (var i = 0; i < 4; i++)
        {
            Say(set);
            Hear(1.3f);
        }

        Assert.Equal(["cheer ignored", "cheer started", "cheer called", "cheer ended"], _recorded.TakeLast(4));
    }

    [Fact]
    public void ASetThatIsAskedAgainInItsOwnCallbackAnswersBothRequests()
    {
        var set = DataAsset.Create<RandomVoiceover>(made => made._voiceovers = [Line("a"), Line("b")]);
        Say(Line("story", 1000));
        Hear(0.1f);
        _recorded.Clear();
        Voices.Play(
            set,
            onStart: _ => Voices.Play(set, onEnd: _ => _recorded.Add("second")),
            onEnd: _ => _recorded.Add("first")
        );
        Hear(0.5f);
        Assert.Equal(["first", "second"], _recorded.Where(static line => !line.Contains(' ')));
    }

    [Fact]
    public void ASetThatIsAskedAgainByTheLineItInterruptsAnswersBothRequests()
    {
        var set = DataAsset.Create<RandomVoiceover>(made =>
        {
            made._voiceovers = [Line("a"), Line("b")];
            made._priority = VoiceoverInterruptPriority.High;
        });
        Voices.Play(Line("story"), onEnd: _ => Voices.Play(set, onEnd: _ => _recorded.Add("second")));
        Hear(0.1f);
        Voices.Play(set, onEnd: _ => _recorded.Add("first"));
        Hear(1.5f);
        Assert.Equal(["first", "second"], _recorded.Where(static line => !line.Contains(' ')).Order());
    }

    [Fact]
    public void ASetThatIsIgnoredCanBeStoppedWithoutSilencingTheSpeaker()
    {
        var set = DataAsset.Create<RandomVoiceover>(made => made._voiceovers = [Line("a"), Line("b")]);
        Say(set);
        Hear(3);
        Say(Line("story", 1000));
        Hear(0.1f);
        _recorded.Clear();
        Voices.Play(
            set,
            onStart: _ =>
            {
                Voices.Stop(set);
                Say(set);
            }
        );
        var sequence = DataAsset.Create<VoiceoverSequence>(made => made._voiceovers = [Line("a"), Line("b")]);
        Voices.Play(sequence, onStart: _ => Voices.Stop(sequence));
        Assert.Equal(1, Hear(0.5f));
        Assert.Single(_recorded, static line => line.EndsWith("called"));
    }

    [Fact]
    public void ASetThatIsStoppedAndAskedAgainWhenItIsIgnoredStartsOnce()
    {
        var set = DataAsset.Create<RandomVoiceover>(made => made._voiceovers = [Line("a"), Line("b")]);
        Say(Line("story", 1000));
        Hear(0.1f);
        _recorded.Clear();
        Voices.Play(
            set,
            onIgnore: _ =>
            {
                Voices.Stop(set);
                Say(set);
            }
        );
        Hear(0.5f);
        Assert.Single(_recorded, $"{set.Name} started");
    }

    [Fact]
    public void AVoiceWaitsWhileTheGameIsOutOfSight()
    {
        Say(Line("hello"));
        Hear(0.5f);
        Focus(false);
        Hear(3);
        Voices.Pause();
        Focus(true);
        Hear(1);
        Assert.Equal("", Speaking);
        Voices.Resume();
        Hear(0.3f);
        Assert.Equal("hello", Speaking);
        Hear(0.5f);
        Assert.Equal("hello called", _recorded[^2]);
    }

    [Fact]
    public void CallbacksComeAndGoByTheNameOfTheClip()
    {
        var line = Line("hello");
        Say(line);
        Hear(0.1f);
        Voices.AddCallback("hello", onEnd: _ => _recorded.Add("also called"));
        Voices.AddCallback("other", onEnd: _ => _recorded.Add("called at once"));
        Assert.Equal("called at once", _recorded[^1]);
        Voices.ClearCallbacks(line);
        Hear(1.2f);
        Assert.Equal(["hello started", "called at once", "hello ended"], _recorded);
        Voices.Stop(null);
        Assert.Equal("Warning: Passed null resource into Stop()", Logged[^1]);
    }

    [Fact]
    public void LinesAreFoundInTheLanguageOrInEnglish()
    {
        SaveManager.PrewarmInstance();
        var localization = new LocalizationService(null);
        CoreServices.Set<ILocalizationService>(localization);
        localization.Locale = Locale.Parse("de");
        var line = DataAsset.Create<Voiceover>(made => made.Name = "CARD_EVOLUTION_FOIL_1");
        Assert.NotNull(line.Clip);
        line._isLocalized = false;
        Assert.Null(line.Clip);
    }

    private void RecordStarted(ManagedVoiceover voiceover) => _recorded.Add($"{voiceover.Resource.Name} started");

    private void RecordEnded(ManagedVoiceover voiceover) => _recorded.Add($"{voiceover.Resource.Name} ended");

    private void RecordIgnored(ManagedVoiceover voiceover) => _recorded.Add($"{voiceover.Resource.Name} ignored");

    [Fact]
    public void StoppingOneLineStartsNoOtherAndNotifiesNobody()
    {
        var first = Line("a");
        Say(first);
        Say(Line("b", author: static line => line._isQueueable = true));
        Hear(0.1f);
        Voices.Stop(first);
        Hear(0.1f);
        Assert.Equal(["a started"], _recorded);
        Assert.Equal("", Speaking);
    }

    private sealed class DamagedLine : VoiceoverResource
    {
        protected override AudioClip GetClip() => throw new InvalidDataException("damaged");
    }
}

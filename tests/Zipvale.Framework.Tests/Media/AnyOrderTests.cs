/*
 * Drives music, loops, effects and voiceovers with random actions while keeping its own record of
 * what should be heard. Do performs one action and updates that record; after twenty of them
 * PutEverythingBack lifts pauses and mutes, and Check compares the record with the real sources.
 * Every tenth round the game is ended and reopened. Log messages other than warnings and wrong
 * interruptions are collected along the way and must be absent at the end.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Media;

/// <summary>
/// Plays ten minutes of random sounds, pauses, interruptions and changed settings.
/// </summary>
public class AnyOrderTests : SoundTest, IDisposable, ILogHandler
{
    private static readonly string[] s_loops = ["engine", "wind", "boost"];

    /// <summary>
    /// Check tells the clips apart by name, so the names have to differ.
    /// </summary>
    private readonly AudioClip[] _music = [Tone("Meadow", 3), Tone("Castle", 2), Tone("Docks", 4)];
    private readonly AudioClip _short = Tone("Short", 0.3f);
    private readonly HashSet<string> _wantedLoops = [];
    /// <summary>
    /// Kept only for the messages of failed checks, to show what led up to them.
    /// </summary>
    private readonly List<string> _doings = [];
    /// <summary>
    /// Empty means silence, the same value that Heard returns for a source that does not play.
    /// </summary>
    private string _wantedMusic = "";
    private string _wantedUIMusic = "";
    /// <summary>
    /// Filled from log calls and voiceover callbacks; the test asserts that it is empty only after
    /// the last round.
    /// </summary>
    private readonly List<string> _wronged = [];
    private ManagedVoiceover? _speaker;
    /// <summary>
    /// Counts the lines requested and also numbers their names. Check expects _ended to catch up
    /// with it, whether a line was played, interrupted or turned away.
    /// </summary>
    private int _asked;
    private int _ended;

    /// <summary>
    /// The class names IDisposable again, so a call through the interface arrives here and not at
    /// the base method. The events are static and would otherwise keep this instance subscribed.
    /// </summary>
    public new void Dispose()
    {
        VoiceoverManager.VoiceoverStarted -= Listen;
        VoiceoverManager.VoiceoverEnded -= Forget;
        Log.Current = Log.Default;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    [Theory]
    [InlineData(1)]
    public void WhateverHappensEverythingIsHeardThatShouldBeAndNothingElse(int seed)
    {
        Open();
        // The same seed repeats the same actions, so a failure can be replayed.
        Dice.Seed(seed);
        VoiceoverManager.VoiceoverStarted += Listen;
        VoiceoverManager.VoiceoverEnded += Forget;
        Log.Current = new Logger(this);
        for (var round = 0; round < 60; round++)
        {
            for (var i = 0; i < 20; i++)
            {
                Do(Dice.Range(0, 24));
                Hear(Dice.Range(1, 6) * 0.1f);
            }

            PutEverythingBack();
            // Heard accepts only full volume, so fades need time to finish before the check.
            Hear(3);
            Check();
            // True for rounds 9, 19 and so on to 59, so the last stop below acts on a freshly
            // opened game.
            if (round % 10 == 9)
            {
                Close();
                Open();
            }
        }

        Audio.StopAllAudio();
        VoiceoverManager.Instance.Stop();
        Hear(0.2f);
        Assert.Equal(0, Mixer.VoiceCount);
        Assert.Empty(_wronged);
    }

    void ILogHandler.LogFormat(LogType type, EngineObject? context, string format, params object?[] arguments)
    {
        // Starting a loop that already plays logs a warning.
        if (type != LogType.Warning)
        {
            _wronged.Add(string.Format(format, arguments));
        }
    }

    void ILogHandler.LogException(Exception exception, EngineObject? context) => _wronged.Add(exception.ToString());

    /// <summary>
    /// Ending the game discards these settings, so they are made again after each Close.
    /// </summary>
    private static void Open()
    {
        Audio.SceneObject.AddComponent<AudioManagerPauseHandler>();
        Audio.SetMusicAsLooping(true);
    }

    /// <summary>Ends the game while sounds are still playing.</summary>
    private void Close()
    {
        // Nothing is put back after these actions, so the game may end while paused, muted or out
        // of focus.
        for (var i = 0; i < 10; i++)
        {
            Do(Dice.Range(0, 24));
            Hear(0.1f);
        }

        Application.End();
        Assert.Equal(0, Mixer.VoiceCount);
        (_wantedMusic, _wantedUIMusic, _speaker, _asked, _ended) = ("", "", null, 0, 0);
        // The next session starts silent, and lines cut off here need not report their end.
        // Expectations and both counts therefore start over; an old _asked could leave Check
        // waiting for ends that never come.
        _wantedLoops.Clear();
    }

    /// <summary>
    /// An action that changes what should last also updates the matching field, so a new case of
    /// that kind needs both steps. Numbers from 20 upwards have no case of their own and speak a
    /// line.
    /// </summary>
    private void Do(int what)
    {
        var voices = VoiceoverManager.Instance;
        // Drawn on each call, used or not, so moving it would change the actions that a seed
        // produces.
        var loop = Dice.Pick(s_loops);
        switch (what)
        {
            case 0:
            case 1:
                Note("music");
                var clip = Dice.Pick(_music);
                // The random flag varies how the change is made, not its outcome, so the
                // expectation does not depend on it.
                Audio.PlayMusic(clip, Dice.Value > 0.3f);
                _wantedMusic = clip.Name;
                break;
            case 2:
                Note("no music");
                Audio.StopMusic(Dice.Value > 0.5f);
                _wantedMusic = "";
                break;
            case 3:
                Note("menu music");
                var menu = Dice.Pick(_music);
                Audio.PlayUIMusic(menu, Dice.Value > 0.5f);
                _wantedUIMusic = menu.Name;
                break;
            case 4:
                Note("no menu music");
                Audio.StopUIMusic(Dice.Value > 0.5f);
                _wantedUIMusic = "";
                break;
            case 5:
            case 6:
                Note($"loop {loop}");
                Audio.PlayLoopingSFX(loop, _short, _short, _short, 1, Dice.Value > 0.5f);
                // A set, so starting a loop twice still counts once, and stopping one that is not
                // running changes nothing.
                _wantedLoops.Add(loop);
                break;
            case 7:
            case 8:
                Note($"no loop {loop}");
                Audio.StopLoopingSFX(loop, Dice.Value > 0.5f);
                _wantedLoops.Remove(loop);
                break;
            // Mutes, lost focus and pauses leave the expectations alone, because PutEverythingBack
            // undoes them before the check.
            case 9:
                Note("mute music");
                Audio.MuteMusic(!Audio.IsMusicMuted);
                break;
            case 10:
                Note("mute effects");
                Audio.MuteSFX(!Audio.IsSFXMuted);
                break;
            case 11:
            case 12:
                Note("focus");
                Focus(!Application.HasFocus);
                break;
            case 13:
            case 14:
                Note("pause");
                if (PauseManager.Instance.IsPaused)
                {
                    PauseManager.Instance.Resume();
                }
                else
                {
                    PauseManager.Instance.Pause();
                }

                break;
            case 15:
                Note("duck");
                Audio.DuckMusic(0.2f, Dice.Range(0.3f, 2), 2);
                break;
            case 16:
                Note("effect");
                Audio.PlaySFX(_short, Dice.Range(0, 2) * 0.3f);
                break;
            case 17:
                Note("voices pause");
                voices.Pause();
                break;
            case 18:
                Note("voices resume");
                voices.Resume();
                break;
            case 19:
                Note("minimise");
                Application.SetPaused(!Application.IsPaused);
                break;
            default:
                Say();
                break;
        }
    }

    /// <summary>
    /// Priorities are multiples of 1000, so equal ones meet often as well as different ones; only a
    /// strictly higher one is protected from interruption.
    /// </summary>
    private void Say()
    {
        var name = $"line {_asked++}";
        var line = DataAsset.Create<Voiceover>(made =>
        {
            made.Name = name;
            made._clip = Tone(name, 1);
            made._priority = (VoiceoverInterruptPriority)(Dice.Range(-1, 2) * 1000);
            made._isQueueable = Dice.Value > 0.7f;
        });
        Note(name);
        VoiceoverManager.Instance.Play(line, onEnd: _ => _ended++);
    }

    /// <summary>Reports a line that interrupts another line of higher priority.</summary>
    private void Listen(ManagedVoiceover voiceover)
    {
        // An event for a line that is not sounding leaves the current speaker in place.
        if (voiceover.IsPlaying)
        {
            // A line that is nearly over does not count, because the callback for its end may come a frame late.
            if (_speaker is { PlaybackTime: < 0.9f } && _speaker.Resource.Priority > voiceover.Resource.Priority)
            {
                _wronged.Add($"{_speaker.Resource.Name} by {voiceover.Resource.Name}");
            }

            _speaker = voiceover;
        }
    }

    /// <summary>
    /// The end of an older line may arrive after a newer one has started; the comparison then keeps
    /// the newer one.
    /// </summary>
    private void Forget(ManagedVoiceover voiceover) => _speaker = _speaker == voiceover ? null : _speaker;

    /// <summary>
    /// These calls set fixed states instead of toggling, so they work from whatever mix the actions
    /// left behind.
    /// </summary>
    private void PutEverythingBack()
    {
        Note("back");
        Application.SetPaused(false);
        Focus(true);
        PauseManager.Instance.Resume();
        Audio.MuteMusic(false);
        Audio.MuteSFX(false);
        VoiceoverManager.Instance.Resume();
    }

    private void Check()
    {
        // A round notes 21 entries, its twenty actions and "back", so 30 also show the end of what
        // came before.
        var recorded = string.Join(", ", _doings.TakeLast(30));
        Assert.True(
            _wantedMusic == Heard(Audio.PlayingMusicSource),
            $"music: {Heard(Audio.PlayingMusicSource)} for {_wantedMusic}: {recorded}"
        );
        Assert.True(
            _wantedUIMusic == Heard(Audio.UIMusicSource),
            $"menu music: {Heard(Audio.UIMusicSource)} for {_wantedUIMusic}: {recorded}"
        );
        // Compares both ways: a wanted loop that is missing fails, and so does a stopped one still
        // in the table.
        Assert.True(
            _wantedLoops.SetEquals(Audio.LoopingSFXs.Keys),
            $"{string.Join('+', Audio.LoopingSFXs.Keys)} for {string.Join('+', _wantedLoops)}: {recorded}"
        );
        Assert.True(
            Audio.LoopingSFXs.Values.All(static loop => loop.LoopSource!.IsPlaying && loop.LoopSource.Volume == 1),
            recorded
        );
        var sources = new List<AudioSource>();
        Audio.SceneObject.GetComponents(sources);
        // A loop owns one source, plus one each for a beginning and an ending if present. Two
        // loops with both make 6, added to the effect sources and 4 others. A source left behind
        // by a stopped loop makes the real count too high.
        var ofLoops = Audio.LoopingSFXs.Values.Sum(static loop =>
            1 + (loop.BeginSource == null ? 0 : 1) + (loop.EndSource == null ? 0 : 1)
        );
        Assert.Equal(4 + Audio.SFXSourceList.Count + ofLoops, sources.Count);
        // Queued lines still have to play out. The wait ends as soon as all have reported, or
        // after 60 seconds, when the assertion below fails.
        for (var i = 0; i < 60 && _ended < _asked; i++)
        {
            Hear(1);
        }

        Assert.Equal(_asked, _ended);
        Assert.False(VoiceoverManager.Instance.IsPlaying);
    }

    /// <summary>
    /// A source that is still fading counts as silent, because its volume is not exactly 1.
    /// </summary>
    private static string Heard(AudioSource source) => source.IsPlaying && source.Volume == 1 ? source.Clip!.Name : "";

    private void Note(string doing) => _doings.Add(doing);
}

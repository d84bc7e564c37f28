using System.Globalization;
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.WholeGame;

/// <summary>
/// Plays the same scene twice. The second time, somebody clicks another window every few seconds, and comes back after
/// ten: the child must still see and hear the same.
/// </summary>
public sealed class LookingAwayTests : PlayTest
{
    private const int FramesASecond = 60;

    /// <summary>Frames by which the two runs may differ: what has been loaded once loads faster.</summary>
    private const int Leeway = 6;

    private static string? RaceState =>
        GameSceneServices.Instance.OrNull()?.RaceController.RaceContext.CurrentRaceState?.StateId;

    /// <param name="taps">Each is a whole second and the button that is tapped then.</param>
    [Theory]
    [InlineData("Payoff", 50, 1.7f, "14 RowBoost", "19 Confirm")]
    [InlineData("ChooseTrain", 16, 0.7f, "6 Confirm", "12 Rival")]
    [InlineData("Race", 35, 4.3f)]
    public void NothingIsMissed(string showcase, int seconds, float timeBetween, params string[] taps)
    {
        var undisturbed = Play(showcase, seconds, float.MaxValue, taps);
        var disturbed = Play(showcase, seconds, timeBetween, taps);
        for (var frame = 0; frame < undisturbed.Count; frame += Leeway)
        {
            var missed = FindMissing(undisturbed[frame], disturbed, frame);
            var added = FindMissing(disturbed[frame], undisturbed, frame);
            Assert.True(
                missed.Length + added.Length == 0,
                $"After {(float)frame / FramesASecond:F1} s, missed: {missed}\nand added: {added}"
            );
        }
    }

    [Theory(Explicit = true)]
    [InlineData("Payoff", 60, 0.19f, "14 RowBoost", "19 Confirm")]
    [InlineData("ChooseTrain", 16, 0.07f, "6 Confirm", "12 Rival")]
    [InlineData("Race", 40, 1.9f)]
    [InlineData("DaringDocks", 40, 2.3f)]
    public void NothingIsMissedAtAnyMoment(string showcase, int seconds, float timeBetween, params string[] taps) =>
        NothingIsMissed(showcase, seconds, timeBetween, taps);

    /// <summary>Returns what was seen and heard in each frame, except while somebody looked away.</summary>
    private List<Impression[]> Play(string showcase, int seconds, float timeBetween, string[] taps)
    {
        QuitGame();
        KeepOnly();
        Preferences.Open(DataFolder);
        StartShowcase(showcase);
        var isRace = taps.Length == 0;
        WaitUntil(() => (isRace ? RaceState : CurrentViewKey) is not null || Reseed());

        var script = taps.Select(static tap => tap.Split(' '))
            .ToDictionary(static tap => int.Parse(tap[0], CultureInfo.InvariantCulture), static tap => tap[1]);
        var frames = new List<Impression[]>();
        var nextTime = timeBetween;
        while (frames.Count < seconds * FramesASecond)
        {
            if (frames.Count % FramesASecond == 0 && script.TryGetValue(frames.Count / FramesASecond, out var button))
            {
                Tap(button);
            }
            else if (frames.Count % 20 == 0 && RaceState is not null)
            {
                Press(Key.Space);
            }

            if (frames.Count > nextTime * FramesASecond)
            {
                nextTime += timeBetween;
                LookAway();
            }

            Reseed();
            Play();
            frames.Add([.. RaceState is null ? Perceive() : PerceiveRace()]);
        }

        Assert.Empty(Errors);
        return frames;
    }

    /// <summary>
    /// Before each frame; otherwise a load that takes a frame longer would change all random choices after it.
    /// </summary>
    private static bool Reseed()
    {
        Dice.Seed(1);
        return false;
    }

    private void LookAway()
    {
        Input.Post(new InputEvent(InputKind.ReleaseAll));
        Application.SetFocus(false);
        for (var tenth = 0; tenth < 100; tenth++)
        {
            Frame(0.1f);
            SoundOutput.Advance(0.1f);
        }

        Assert.Empty(
            Scenes
                .FindComponents<AudioSource>()
                .Where(static source => source.IsPlaying)
                .Select(static source => $"{source.Name} plays {source.Clip.OrNull()?.Name}")
        );
        Play();
        Application.SetFocus(true);
        if (PauseManager.Instance.IsPaused)
        {
            Play(0.4f);
            Tap("Play");
            WaitUntil(static () => !PauseManager.Instance.IsPaused);
        }
    }

    private static IEnumerable<Impression> Perceive()
    {
        yield return new(
            $"{CurrentViewKey}, {SaveManager.Instance.Load("Voren_COG_PIECES_COLLECTED", 0)} pieces",
            default
        );
        foreach (var component in Scenes.FindComponents<Component>())
        {
            if (component is UIButton or CharacterCard or TrainVisual)
            {
                yield return new(component.Name, component.Transform.Position);
            }
            else if (component is AudioSource { IsPlaying: true, Clip: { } clip } source)
            {
                yield return new(clip.Name, new Vector3(source.Time, source.Volume, 0) * 50);
            }
        }
    }

    /// <summary>The rest of a race moves on a little in its pause menu, which opens after each interruption.</summary>
    private static IEnumerable<Impression> PerceiveRace() =>
        Scenes
            .FindComponents<TrainController>()
            .Select(static train => new Impression(train.Name, train.Transform.Position))
            .Append(new Impression($"{RaceState}, {AudioManager.Instance.PlayingMusicClipName}", default));

    /// <summary>Lists the impressions that the other run does not have at about the same time.</summary>
    private static string FindMissing(Impression[] impressions, List<Impression[]> run, int frame)
    {
        var around = run[Math.Max(frame - Leeway, 0)..Math.Min(frame + Leeway, run.Count)];
        return string.Join(", ", impressions.Where(one => !around.Exists(others => others.Any(one.IsLike))));
    }

    /// <summary>Something that is seen at a place, or heard at its time and volume.</summary>
    private readonly record struct Impression(string What, Vector3 Where)
    {
        public bool IsLike(Impression other) => What == other.What && Vector3.Distance(Where, other.Where) < 10;
    }
}

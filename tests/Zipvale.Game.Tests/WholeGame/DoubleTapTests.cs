using System.Numerics;
using System.Text.RegularExpressions;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game.Tests.Races;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game.Tests.WholeGame;

/// <summary>
/// Small children tap twice where once is meant, and many parents double-click everything: both must end as one tap
/// does. The buttons are found on the screen, so a new one takes part by itself. A place is named by a showcase and the
/// buttons that lead on from there.
/// </summary>
public sealed class DoubleTapTests(ITestOutputHelper output) : RealRaceTest
{
    private const string Then = " > ";

    /// <summary>Buttons of which every tap counts: the arrows of the carousels and the digits of the gates.</summary>
    private static readonly Regex s_countingButtons = new(@"^((Above|Below)(Red|Violet)?|Left|Right|Key\d)$");

    private static readonly char[] s_numbering = [.. ".0123456789"];

    private readonly List<string> _differences = [];

    /// <summary>The place where the game is, if nothing has been tapped there yet.</summary>
    private string? _openPlace;

    /// <summary>
    /// Tries the screens on which a second tap could undo the first or hit something else, and of the buttons with the
    /// same name only the last. The long test below tries everything.
    /// </summary>
    [Theory]
    [InlineData("ChooseTwo")]
    [InlineData("ChooseTwo > Confirm")]
    [InlineData("ChooseTwo > Confirm > Confirm")]
    [InlineData("ChooseTwo > Confirm > Confirm > Left")]
    [InlineData("Collection")]
    [InlineData("Collection > Slider")]
    [InlineData("Collection > Look")]
    [InlineData("Collection > Look > MoveCogs")]
    [InlineData("Collection > Look > MoveCogs > DraggableCog(Copy)")]
    [InlineData("Payoff")]
    [InlineData("LostRace")]
    [InlineData("GrownUps > OpenSettings")]
    [InlineData("GrownUps > OpenYearDropdownGate")]
    [InlineData("GrownUps > OpenYearDropdownGate > Years")]
    public void ADoubleTapEndsAsOneTapDoes(string place)
    {
        Open(place);
        foreach (
            var button in FindButtons().Keys.GroupBy(static name => name.TrimEnd(s_numbering)).Select(Enumerable.Last)
        )
        {
            Compare(place, button, 0.25f);
        }

        Assert.True(_differences.Count == 0, string.Join('\n', _differences));
    }

    /// <summary>Tries all buttons, also of each other screen to which they lead. Races are neither entered nor left.</summary>
    [Theory(Explicit = true)]
    [InlineData("ChooseTrain")]
    [InlineData("Collection")]
    [InlineData("Payoff")]
    [InlineData("Race")]
    [InlineData("RaceForTwo")]
    [InlineData("LostRace")]
    [InlineData("GrownUps")]
    public void WhereverTapsLeadADoubleTapEndsAsOneTapDoes(string start)
    {
        var (places, screens) = (new Queue<string>([start]), new HashSet<string>());
        while (places.TryDequeue(out var place))
        {
            Open(place);
            screens.Add(DescribeScreen());
            var (buttons, isInRace) = (FindButtons().Keys, CurrentViewKey == GAME_SCENE_VIEW_KEY);
            output.WriteLine($"{place}: {string.Join(' ', buttons)}");
            foreach (var button in buttons)
            {
                Compare(place, button, 0.08f);
                Compare(place, button, 0.25f);
                var screen = TapAndLook(place, button)![0];
                if (screens.Add(screen) && screen.StartsWith(GAME_SCENE_VIEW_KEY) == isInRace)
                {
                    places.Enqueue(place + Then + button);
                }
            }
        }

        Assert.True(_differences.Count == 0, string.Join('\n', _differences));
    }

    private void Compare(string place, string button, float secondsBetween)
    {
        if (s_countingButtons.IsMatch(button) || TapAndLook(place, button, secondsBetween) is not { } twice)
        {
            return;
        }

        var once = TapAndLook(place, button)!;
        if (!twice.SequenceEqual(once))
        {
            var (expected, actual) = (string.Join("; ", once.Except(twice)), string.Join("; ", twice.Except(once)));
            _differences.Add($"{place}{Then}{button}, again after {secondsBetween} s: {actual} instead of {expected}");
        }
    }

    /// <summary>
    /// Taps a button once or twice, and returns what is shown, chosen and saved two seconds later. Returns null if the
    /// second tap is ignored, and so makes no difference.
    /// </summary>
    private List<string>? TapAndLook(string place, string button, float? secondsBetween = null)
    {
        Open(place);
        _openPlace = null;
        var (target, end) = (FindButtons()[button], Time.FrameCount + 120);
        Tap(target);
        if (secondsBetween is { } seconds)
        {
            PlayAlike(seconds);
            FingerDown(target.X, target.Y);
            Play();
            if (Input.TouchCount == 0)
            {
                return null;
            }

            FingerUp(target.X, target.Y);
        }

        PlayAlike((end - Time.FrameCount) / 60f);
        List<string> seen =
        [
            DescribeScreen(),
            $"{Run.GameMode} of {Run.TrainData1?.Name} and {Run.TrainData2?.Name} on {Run.TrackData?.Name}",
            .. Scenes
                .FindComponents<ZVLBaseScrollController>()
                .Select(static cards => $"{cards.Name} at {cards.CurrentScrollItemIndex}"),
            .. Run
                .TrackCollection.Tracks.Where(static track => track.IsReversed)
                .Select(static track => $"{track.Name} turned round"),
        ];
        QuitGame();
        var saved = File.ReadLines(Path.Combine(DataFolder, "preferences.json"));
        return [.. seen, .. saved.Where(static line => !line.Contains("UNIQUE_USER_ID"))];
    }

    /// <summary>Starts the game anew, with nothing saved, and goes to a place.</summary>
    private void Open(string place)
    {
        if (place == _openPlace)
        {
            return;
        }

        QuitGame();
        KeepOnly();
        Preferences.Open(DataFolder);
        SetClock(new DateTime(2030, 1, 1));
        var steps = place.Split(Then);
        StartShowcase(steps[0] == "LostRace" ? "Race" : steps[0]);
        WaitUntil(static () => CurrentViewKey != null && !Flow.IsBusy);
        switch (steps[0])
        {
            case "Race" or "RaceForTwo":
                WaitForPhase(eRaceStateId.RACING);
                break;
            case "LostRace":
                WaitForPhase(eRaceStateId.RACING);
                CrossLine(Rival);
                CrossLine(Child);
                WaitUntil(static () => FindShown("Map") != null);
                break;
            case "Payoff":
                Play();
                var panel = Scenes.FindComponent<CogUpgradeSequence>()!._uiPanel;
                WaitUntil(() => panel.CurrentStatus == EliteUIPanel.ePanelStatus.SHOWN);
                break;
        }

        PlayAlike(2);
        foreach (var step in steps[1..])
        {
            Tap(FindButtons()[step]);
            PlayAlike(3);
        }

        _openPlace = place;
    }

    /// <summary>Plays with the same dice in each frame, so that only the taps make a difference.</summary>
    private static void PlayAlike(float seconds)
    {
        for (var end = Time.FrameCount + seconds * 60; Time.FrameCount < end; )
        {
            Dice.Seed(1);
            Play();
        }
    }

    private static string DescribeScreen() => $"{CurrentViewKey} with {string.Join(' ', FindButtons().Keys.Order())}";

    /// <summary>
    /// Returns the pixel of each control and cog on the view on top. The second of the same name is called "Name.2".
    /// </summary>
    private static Dictionary<string, Vector2> FindButtons()
    {
        // The nearest of several buttons in one place gets the tap.
        var candidates = Scenes
            .FindComponents<UIButton>()
            .Where(static button => button.IsEnabled)
            .Concat<Component>(Scenes.FindComponents<UIToggleButton>().Where(static toggle => toggle.IsActive))
            .Concat(Scenes.FindComponents<DraggableCog>())
            .Concat(Scenes.FindComponents<UISlider>())
            .Concat(Scenes.FindComponents<Selectable>().Where(static control => control.IsInteractable))
            .OrderBy(static button => button.Transform.Position.Z);
        var (buttons, screen) = (new Dictionary<string, Vector2>(), new Rect(0, 0, Screen.Width, Screen.Height));
        foreach (var button in candidates)
        {
            var view = button.SceneObject.GetComponentInParent<View>();
            if (
                (view == null || view == Flow.CurrentView)
                && FindScreenPoint(button.SceneObject) is { } point
                && screen.Contains(point)
                && !buttons.Values.Any(other => Vector2.Distance(other, point) < 20)
            )
            {
                var number = buttons.Keys.Count(name => name.Split('.')[0] == button.Name) + 1;
                buttons.Add(number == 1 ? button.Name : $"{button.Name}.{number}", point);
            }
        }

        return buttons;
    }
}

/*
 * Feeds the game random touches and keys and checks at intervals that it still works. Fidget is
 * the core: in each frame Move may change a finger or key, the game plays on, and with a server
 * LetThingsHappen adds interruptions and checks the ads. After each interval FindTheWayHome
 * releases all input and returns to the title, AssertTheTitleIsAlive tries it, and the memory is
 * measured. The tests with ads go through FidgetAmongAds, which plays a first run before it calls
 * Fidget.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game.Tests.GrownUps;
using Zipvale.Game.Tests.Network;
using Zipvale.Showcases;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game.Tests.WholeGame;

/// <summary>Plays the whole game at random, by touch and keyboard. Long tests run with "-explicit only".</summary>
public sealed class RandomChildTests(ITestOutputHelper output) : GateTest
{
    /// <summary>
    /// Also the step by which Fidget counts down, so an hour gives 12 checks and 12 memory
    /// readings.
    /// </summary>
    private const float MinutesBetweenChecks = 5;

    /// <summary>
    /// Escape is left out because Move presses it separately and far more rarely.
    /// </summary>
    private static readonly Key[] s_keys = [.. Enum.GetValues<Key>().Where(static key => key != Key.Escape)];
    private static readonly Key[] s_racingKeys = [Key.A, Key.W, Key.L, Key.I, Key.Space, Key.Up];

    private readonly HashSet<Key> _heldKeys = [];
    private readonly List<long> _memory = [];
    /// <summary>
    /// The last position of each finger in pixels, or null while it is lifted.
    /// </summary>
    private readonly Vector2?[] _fingers = new Vector2?[3];
    private readonly SortedDictionary<string, int> _visits = [];
    /// <summary>
    /// Set by Fidget. It is separate from the game's dice, so the number of rolls in the game does
    /// not shift the choices made here.
    /// </summary>
    private Random _random = null!;
    /// <summary>
    /// Turns on LetThingsHappen and the taps on the hub button. It is set only after the first run
    /// of FidgetAmongAds.
    /// </summary>
    private bool _isServed;

    /// <summary>
    /// Whether time stops while a request runs, so that the result does not depend on the machine's speed.
    /// </summary>
    private bool _waitsForServer;
    /// <summary>
    /// Starts at minus infinity, so that an address opened before any gate was seen fails the
    /// check.
    /// </summary>
    private float _gateLastSeen = float.NegativeInfinity;

    private static bool IsHubOpen => TavroNetworkHubAdService.MoreTavroHubIsShowing();

    /// <summary>
    /// Null while there is no view, which Fidget does not count as a visit.
    /// </summary>
    private static string? Place =>
        IsHubOpen ? $"{CurrentViewKey} with {AdvertisementHelper.LocationBeingShown}"
        : PauseManager.Instance.IsPaused ? "pause"
        : CurrentViewKey;

    [Fact]
    public void RandomTouchesBreakNothing() => Fidget(MinutesBetweenChecks, QualityTier.Low, seed: 1, pieces: 10);

    [Theory(Explicit = true)]
    [InlineData(QualityTier.High, 2, 0)]
    [InlineData(QualityTier.Low, 3, 10)]
    [InlineData(QualityTier.Mid, 4, 70)]
    public void AnHourOfRandomTouchesBreaksNothing(QualityTier tier, int seed, int pieces) =>
        Fidget(60, tier, seed, pieces);

    /// <summary>The first hour fills the caches; the later ones must not add to them.</summary>
    [Fact(Explicit = true)]
    public void AMillionFramesLeaveTheMemoryFlat()
    {
        // 280 minutes at 60 frames a second are 1,008,000 frames, and give 56 memory readings.
        Fidget(280, QualityTier.Low, seed: 9, pieces: 0);
        output.WriteLine(string.Join(' ', _memory.Select(static bytes => $"{bytes / 1e6:F0}")) + " MB");
        // Compares the last hour with the second, at 12 readings an hour. Taking the lowest of
        // each keeps a passing peak from deciding the result.
        Assert.InRange(_memory[^12..].Min(), 0, _memory[12..24].Min() * 1.1);
    }

    [Fact]
    public void RandomTouchesAmongAdsBreakNothing()
    {
        using var server = new PretendServer();
        _waitsForServer = true;
        FidgetAmongAds(MinutesBetweenChecks, QualityTier.Low, seed: 5);
    }

    [Theory(Explicit = true)]
    [InlineData(QualityTier.High, 6)]
    [InlineData(QualityTier.Low, 7)]
    [InlineData(QualityTier.Mid, 8)]
    public void AnHourOfRandomTouchesAmongAdsBreaksNothing(QualityTier tier, int seed)
    {
        using var server = new TestServer();
        FidgetAmongAds(60, tier, seed);
    }

    /// <summary>Starts the game twice, because ads and the tray appear only from the second run on.</summary>
    private void FidgetAmongAds(float minutes, QualityTier tier, int seed)
    {
        StartGame(tier);
        HubTest.PlayUntil(static () => TavroNetworkHubButtonManager.Instance.IsTavroNetworkHubButtonVisible());
        QuitGame();
        _isServed = true;
        Fidget(minutes, tier, seed, pieces: 0);
    }

    private void Fidget(float minutes, QualityTier tier, int seed, int pieces)
    {
        _random = new Random(seed);
        Dice.Seed(seed);
        foreach (var train in TRAIN_IDS_TO_CHARACTER_NAME.Values)
        {
            // Saved before the start, so that the game begins with this progress.
            Preferences.SetInt(train + CharacterData.COG_PIECES_COLLECTED_SAVE_KEY, pieces);
            // The progress is the remainder of six: 10 pieces give 4, and so do 70.
            Preferences.SetInt(train + CharacterData.COG_PROGRESSION_SAVE_KEY, pieces % 6);
        }

        StartGame(tier);
        CreateFontAtlases();
        var (view, start) = ("", DateTime.UtcNow);
        for (var left = minutes; left > 0; left -= MinutesBetweenChecks)
        {
            // Five minutes are 18,000 frames. No touches or keys begin until the frame number
            // reaches restsUntil.
            for (int frame = 0, restsUntil = 0; frame < MinutesBetweenChecks * 3600; frame++)
            {
                if (frame >= restsUntil)
                {
                    Move();
                }

                Play();
                if (_isServed)
                {
                    LetThingsHappen(start);
                }

                if (Place is { } now && now != view)
                {
                    _visits[view = now] = _visits.GetValueOrDefault(now) + 1;

                    // Some ads appear only after a pause without touches.
                    restsUntil = _isServed && _random.Next(3) == 0 ? frame + 240 : restsUntil;
                }
            }

            // The order matters: the check of the title expects to begin there with all fingers
            // and keys lifted.
            FindTheWayHome();
            AssertTheTitleIsAlive();
            Assert.Empty(Errors);
            // With a server, opened addresses are checked and cleared in each frame by
            // LetThingsHappen; without one, none may open at all.
            Assert.True(_isServed || Opened.Count == 0, Opened.FirstOrDefault());
            // Emptied before the measurement, so that collected messages do not look like a leak.
            Logged.Clear();
            // Reading this list compacts it. Nothing is drawn here, so it would otherwise grow for the whole run.
            _ = Renderer.Active;
            _memory.Add(GC.GetTotalMemory(forceFullCollection: true));
        }

        QuitGame();
        output.WriteLine(string.Join(", ", _visits));
    }

    private void Move()
    {
        var finger = _random.Next(_fingers.Length);
        // One number below 2000 decides. 0 is Escape, and from 1900 on, 5 in 100, a key changes. A
        // lifted finger goes down below 500; one that is down is lifted below 900 and moved from
        // 900 to 1099. In the other cases nothing happens in this frame.
        switch (_fingers[finger], _random.Next(2000))
        {
            case (_, 0):
                Press(Key.Escape);
                break;
            case (_, >= 1900):
                PressOrRelease(_random.GetItems(_random.Next(2) == 0 ? s_keys : s_racingKeys, 1)[0]);
                break;
            case (null, < 500):
                var at = Aim();
                FingerDown(at.X, at.Y, finger);
                _fingers[finger] = at;
                break;
            case ({ } held, < 900):
                FingerUp(held.X, held.Y, finger);
                _fingers[finger] = null;
                break;
            case ({ } held, < 1100):
                // Moves up to 60 pixels each way, with no limit at the edge, so a finger can leave
                // the screen.
                held += new Vector2(_random.Next(-60, 60), _random.Next(-60, 60));
                FingerMove(held.X, held.Y, finger);
                _fingers[finger] = held;
                break;
        }
    }

    private void PressOrRelease(Key key)
    {
        if (_heldKeys.Remove(key))
        {
            KeyUp(key);
        }
        else
        {
            _heldKeys.Add(key);
            KeyDown(key);
        }
    }

    /// <summary>Lets time pass between ads, minimises the window, cuts the network, and passes age gates.</summary>
    private void LetThingsHappen(DateTime start)
    {
        // With the pretend server, no frame is played before the running requests have ended.
        Await(() => !_waitsForServer || !HttpRequest.IsAnyRunning);
        // The clock follows the game's time, not the machine's, so waiting times between ads pass
        // as fast as frames are played.
        SetClock(start.AddSeconds(Time.UnscaledNow));
        // Updated before the check below, which lets an address open while a gate is shown or less
        // than a second later.
        _gateLastSeen = Flow.CurrentView is AgeGateView ? (float)Time.UnscaledNow : _gateLastSeen;
        Assert.True(Opened.Count == 0 || Time.UnscaledNow - _gateLastSeen < 1, "An address opened without a gate.");
        Opened.ForEach(_ => _visits["browser"] = _visits.GetValueOrDefault("browser") + 1);
        Opened.Clear();
        var race = GameSceneServices.Instance.OrNull()?.RaceController.RaceContext.CurrentRaceState;
        var isRacing = race?.StateId == eRaceStateId.RACING && !PauseManager.Instance.IsPaused;
        var hasButton = TavroNetworkHubButtonManager.Instance.IsTavroNetworkHubButtonVisible();
        Assert.False(isRacing && (IsHubOpen || hasButton), "An ad covers the race.");
        // In the hub the range is a quarter as large, so each event is four times as likely.
        switch (_random.Next(IsHubOpen ? 1500 : 6000))
        {
            case 0:
                Application.SetPaused(true);
                Application.SetPaused(false);
                break;
            case 1:
                Internet.Reachability = NetworkKind.None;
                break;
            // Restoring the network is 28 times as likely as cutting it. Outside the hub an outage
            // lasts about 6000 / 28 = 214 frames on average, or 3.6 s.
            case < 30:
                Internet.Reachability = NetworkKind.LocalNetwork;
                break;
            case < 40 when Flow.CurrentView is AgeGateView && Gate is { IsAsking: true, Challenge: ExitGateChallenge }:
                TapRightPicture();
                break;
        }
    }

    /// <summary>Returns a random point. In a race most are on the go button, or no race would ever be won.</summary>
    private Vector2 Aim()
    {
        var anywhere = new Vector2(_random.NextSingle(), _random.NextSingle());
        // The hub button is small for random touches, so it is aimed at once in 30 times, and
        // every other time during a pause.
        if (
            _isServed
            && _random.Next(PauseManager.Instance.IsPaused ? 2 : 30) == 0
            && FindShown("HubButton(Copy)/Hub").OrNull() is { } hubButton
        )
        {
            return ScreenPointOf(hubButton);
        }

        var isRacing = CurrentViewKey == GAME_SCENE_VIEW_KEY && !IsHubOpen && _random.Next(10) > 0;
        // In a race, nine of ten points fall between 83 and 93 % of the width and 15 and 65 % of
        // the height.
        return (isRacing ? new Vector2(0.83f, 0.15f) + anywhere * new Vector2(0.1f, 0.5f) : anywhere)
            * new Vector2(Screen.Width, Screen.Height);
    }

    /// <summary>
    /// Lifts all fingers and keys, and returns to the title with Escape and, on some screens, with a button.
    /// </summary>
    private void FindTheWayHome()
    {
        // Works on a copy, because PressOrRelease removes each key from the set while it is being
        // walked through.
        Array.ForEach([.. _heldKeys], PressOrRelease);
        for (var finger = 0; finger < _fingers.Length; finger++)
        {
            if (_fingers[finger] is { } held)
            {
                FingerUp(held.X, held.Y, finger);
            }

            _fingers[finger] = null;
        }

        string[] rows = ["RowStartingSpeed", "RowAcceleration", "RowBoost"];
        // Gives up after 60 tries of at least five seconds each. A view that is still changing or
        // covered by the hub does not count as home.
        for (var tries = 0; CurrentViewKey != MAIN_MENU_VIEW_KEY || Flow.IsBusy || IsHubOpen; tries++)
        {
            if (tries == 60)
            {
                Assert.Fail("No way home: " + Situation);
            }

            // An open hub comes first, as it covers the view and is closed with Escape. On the
            // evolution view the rows are tried in turn until Confirm can be tapped.
            var hasTapped = CurrentViewKey switch
            {
                _ when IsHubOpen => false,
                LANDING_PAGE => TapIfShown("Play"),
                GAME_SCENE_VIEW_KEY => TapIfShown("OtherTrain"),
                CARD_EVOLUTION_VIEW_KEY => TapIfShown("Confirm") || TapIfShown(rows[tries % rows.Length]),
                _ => false,
            };
            if (!hasTapped)
            {
                Press(Key.Escape);
            }

            // Wait until the countdown after a pause is over: pressing Escape during the countdown restarts it.
            Play(5);
        }
    }

    /// <summary>The title is visible, plays sound, and responds to touches.</summary>
    private void AssertTheTitleIsAlive()
    {
        Assert.True(CameraManager.Instance.GUICamera!.IsEnabled);
        Assert.False(VoiceoverManager.Instance.IsPaused || AudioManager.Instance.MusicPaused);
        // Passes once a tap has led to the player selection. If an ad or another view gets in
        // between, Escape closes it and the next try taps again.
        for (var tries = 0; CurrentViewKey != PLAYER_SELECTION_VIEW_KEY; tries++)
        {
            Assert.True(tries < 10, "The title does not answer: " + Situation);
            if (IsHubOpen || CurrentViewKey != MAIN_MENU_VIEW_KEY)
            {
                Press(Key.Escape);
            }
            else
            {
                TapIfShown("OnePlayer");
            }

            Play(3);
        }
    }
}

/*
 * Plays the game by tapping buttons and advancing frames until a condition on the save or the
 * current view holds. PlayUntil is the loop behind the tests: each turn makes one move, through
 * Race in a race and ChooseInMenu elsewhere, and then plays frames until a pause is over or the
 * condition holds. Progress is read from the save as Pieces, while PlayUntil and Race collect the
 * views seen and the races lost for assertions and reports. A test that changes the tapping speed
 * or seeds the dice does so before StartGame.
 */
using System.Text.RegularExpressions;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game.Tests.WholeGame;

/// <summary>Plays the whole game from an empty folder, by touch. Long tests run with "-explicit only".</summary>
public sealed class CampaignTests(ITestOutputHelper output) : PlayTest
{
    /// <summary>
    /// Filled by PlayUntil during its pauses, with an entry only when the view changes; views
    /// passed in WaitForView are not recorded.
    /// </summary>
    private readonly List<string> _views = [];
    /// <summary>
    /// The pace in races only. It must stay below 30, or the pause computed in PlayUntil is no
    /// longer positive.
    /// </summary>
    private float _tapsPerSecond = 4;
    private int _losses;

    /// <summary>
    /// Read from the save on each call, and 0 as long as the key does not exist.
    /// </summary>
    private static int Pieces => SaveManager.Instance.Load("Voren_COG_PIECES_COLLECTED", 0);

    private static MissionMap? Map => Scenes.FindComponent<MissionMap>();

    [Theory]
    [InlineData(QualityTier.High)]
    [InlineData(QualityTier.Low)]
    public void SixWinsTurnTheCardSilver(QualityTier tier)
    {
        Dice.Seed(1);
        StartGame(tier);
        PlayUntil(() => Pieces == 4);
        // The game is closed in the middle of the second payoff.
        QuitGame();
        StartGame(tier);
        // Six wins at two pieces each make 12. The test is for equality, so a count that skipped
        // 12 would run into the time limit.
        PlayUntil(() => Pieces == 12 && CurrentViewKey == MISSION_SELECTION_VIEW_KEY && !Flow.IsBusy);
        Assert.Equal((5, 6), (Map!.MissionMapUI.RivalsDefeated, Map.MissionMapUI.TotalRivals));

        WaitUntil(() => Find("Evolution/Caption") != null);
        Assert.Equal(
            eCharacterEvolution.SILVER,
            Find("LargeCard")!.GetComponentInChildren<CharacterCard>()!.CurrentEvolution
        );
        WaitForView(MAIN_MENU_VIEW_KEY);
        var voren = Services.CharactersService.CharacterDatas.GetData(GameEnums.eTrainIDs.VOREN)!;
        // The rows to improve are picked by dice, so only the sum of the three stats is
        // predictable.
        Assert.Equal(2, voren.CurrentStartingSpeedStat + voren.CurrentAccelerationStat + voren.CurrentBoostStat);
        Assert.Equal(tier == QualityTier.Low, _views.Contains("BUFFER"));
        Assert.Empty(Errors);
    }

    /// <summary>The time server is queried by UDP; everything else would be a web request.</summary>
    [Fact]
    public void AsShippedAWholeGameConnectsToNothingButTheTimeServer()
    {
        var asked = new List<Uri?>();
        // Each request is noted and gets an empty successful answer, so the game carries on and
        // the list is judged at the end.
        AnswerRequests(request =>
        {
            asked.Add(request.RequestUri);
            return new HttpResponseMessage();
        });

        // These values may be left from a run with the development server.
        Preferences.SetText(CloudUserData.PublicSaveKey, "account");
        Preferences.SetInt(CloudSaving.ActivationKey, 1);
        StartGame();
        PlayUntil(() => Pieces == 6 && CurrentViewKey == MISSION_SELECTION_VIEW_KEY);
        Application.SetPaused(true);
        Application.SetPaused(false);
        foreach (var network in (NetworkKind[])[NetworkKind.None, NetworkKind.LocalNetwork])
        {
            Internet.Reachability = network;
            Play(1);
        }

        QuitGame();
        StartGame();
        WaitForView(MAIN_MENU_VIEW_KEY);
        // Idles for just over a minute, so that a request made with some delay after the start is
        // noted too.
        Play(65);
        QuitGame();

        Assert.Empty(asked);
        Assert.Empty(Opened);
        // The handler above sees only web requests, so the source text is searched as well for
        // other ways to connect.
        Assert.Equal(["HttpConnections.cs", "NtpAttempt.cs"], SourceFilesThatCanConnect());
    }

    [Fact]
    public void NothingStaticOutlivesARun()
    {
        var before = StaticState.Read();
        StartGame();
        PlayUntil(() => Pieces == 2 && CurrentViewKey == GAME_SCENE_VIEW_KEY);
        QuitGame();
        // Except works one way: it finds entries that are new since the first reading, but not
        // those that have disappeared.
        Assert.Empty(StaticState.Read().Except(before));
    }

    [Theory(Explicit = true)]
    [InlineData(3)]
    [InlineData(5)]
    public void ATrainReachesFoilAndBeatsTheLastRivals(float tapsPerSecond)
    {
        _tapsPerSecond = tapsPerSecond;
        var start = Time.UnscaledNow;
        Dice.Seed(2);
        StartGame();
        foreach (var pieces in (int[])[12, 36, 72])
        {
            // Each of the three goals has its own limit of 70 minutes, counted in game time.
            PlayUntil(() => Pieces == pieces && CurrentViewKey == MAIN_MENU_VIEW_KEY, minutes: 70);
            Report($"{pieces} pieces");
        }

        // Without a map the left side is null, which equals no number, so play goes on until the
        // map exists and is full.
        PlayUntil(() => Map.OrNull()?.CurrentMissions.Count == MissionMap.ALL_MISSIONS, minutes: 70);
        Report("four rivals of the top level");
        // The index counts from zero, so 3 belongs to the fourth rival beaten.
        var beaten = MissionMap.GetFormattedSaveKey(GameEnums.eTrainIDs.VOREN, "_DefeatedRivalsID", 3);
        PlayUntil(() => SaveManager.Instance.ContainsKey(beaten), minutes: 70);
        Report("four of them beaten");
        Assert.Empty(Errors);

        void Report(string what) =>
            output.WriteLine($"{what}: {(Time.UnscaledNow - start) / 60:F1} minutes, {_losses} races lost");
    }

    [Fact(Explicit = true)]
    public void SlowTapsReachFoilToo()
    {
        _tapsPerSecond = 1.5f;
        Dice.Seed(2);
        StartGame();
        PlayUntil(() => Pieces == 72, minutes: 150);
        output.WriteLine($"{_losses} races lost");
        Assert.Empty(Errors);
    }

    [Fact(Explicit = true)]
    public void TenRoundsEndWithTheMemoryOfTheSecond()
    {
        Dice.Seed(3);
        StartGame();
        // Done before the first measurement, so that the atlases do not count as growth in a later
        // round.
        CreateFontAtlases();
        var memory = new List<long>();
        for (var round = 1; round <= 10; round++)
        {
            PlayUntil(() => Pieces == 2 * round && CurrentViewKey == MISSION_SELECTION_VIEW_KEY);
            // A single Escape may not lead all the way back, so it is repeated with two seconds
            // for each step.
            while (CurrentViewKey != MAIN_MENU_VIEW_KEY)
            {
                Play(2);
                Press(Key.Escape);
            }

            WaitForView(MAIN_MENU_VIEW_KEY);
            Play(3);
            // Unused resources go first and a second is played, so that the forced collection
            // below can also free what they held.
            Resources.ReleaseUnused(waitsForMemory: true);
            Play(1);
            memory.Add(GC.GetTotalMemory(forceFullCollection: true));
        }

        output.WriteLine(string.Join(' ', memory.Select(static bytes => $"{bytes / 1e6:F1}")) + " MB");
        // Index 1 is the second round. If that took 100 MB, the tenth may take up to 110 MB.
        Assert.InRange(memory[^1], 0, memory[1] * 1.1);
        Assert.Empty(Errors);
    }

    private static IEnumerable<string> SourceFilesThatCanConnect()
    {
        var connecting = new Regex(@"\b(new Socket|Dns\.|(Http|Tcp|Udp|Web)Client\b|HttpWebRequest|ClientWebSocket)");
        return new DirectoryInfo(Path.Combine(ProgramFolders.Assets[0], "..", "source"))
            .EnumerateFiles("*.cs", SearchOption.AllDirectories)
            .Where(file => connecting.IsMatch(File.ReadAllText(file.FullName)))
            .Select(static file => file.Name)
            .Order();
    }

    /// <summary>Plays race after race until the condition holds, with short pauses in the menus.</summary>
    private void PlayUntil(Func<bool> holds, float minutes = 30)
    {
        // The condition is checked before the first move, so nothing is tapped if it already
        // holds.
        for (var end = Time.UnscaledNow + minutes * 60; !holds(); )
        {
            if (Time.UnscaledNow > end)
            {
                Assert.Fail($"Stuck with {Pieces} pieces after {_losses} lost races: {Situation}");
            }

            if (CurrentViewKey == GAME_SCENE_VIEW_KEY)
            {
                Race();
            }
            else
            {
                ChooseInMenu();
            }

            // The view is read again, as the move may have changed it. At 4 taps a second the
            // pause is 1/4 - 1/30, about 0.217 s; in menus it is 2 s.
            var pause = CurrentViewKey == GAME_SCENE_VIEW_KEY ? 1 / _tapsPerSecond - 1 / 30f : 2;
            // The condition is checked after each frame, so the test stops in the very frame in
            // which it comes true. The millisecond keeps rounding from adding a frame.
            for (var until = Time.UnscaledNow + pause; Time.UnscaledNow < until - 0.001f && !holds(); )
            {
                Play();
                if (CurrentViewKey is { } view && view != _views.LastOrDefault())
                {
                    _views.Add(view);
                }
            }
        }
    }

    private void ChooseInMenu()
    {
        // Makes at most one tap. Views without a case here are simply waited out by PlayUntil.
        switch (CurrentViewKey)
        {
            case MAIN_MENU_VIEW_KEY:
                TapIfShown("OnePlayer");
                break;
            case PLAYER_SELECTION_VIEW_KEY:
                TapIfShown("Confirm");
                break;
            case MISSION_SELECTION_VIEW_KEY:
                TapIfShown("Rival");
                break;
            // The guard itself taps Confirm. Only if that is not shown does the body pick a row.
            case CARD_EVOLUTION_VIEW_KEY when !TapIfShown("Confirm"):
                TapIfShown(Dice.Pick(["RowStartingSpeed", "RowAcceleration", "RowBoost"]));
                break;
        }
    }

    /// <summary>Whether a boost can begin. The button does not tell, as it stays visible during a boost.</summary>
    private static bool IsBoostReady() =>
        FindShown("Boost")?.GetComponentInParent<PlayerControls>() is { IsBoostReady: true };

    private void Race()
    {
        if (FindShown("AgainRound") != null)
        {
            Play(3);
            // The key is read after three seconds in the result screen; if it is missing, the race
            // counts as won.
            var hasWon = !SaveManager.Instance.Load(SavingManagerRelated.LAST_SOLO_MISSION_FAILED_KEY, false);
            _losses += hasWon ? 0 : 1;
            TapIfShown(hasWon ? "OtherTrain" : "AgainRound");
            Play(3);
            return;
        }

        // The chain stops at the first tap that succeeds, so the rarer buttons come before Go.
        // Without IsBoostReady, the visible Boost button would take the taps meant for Go.
        _ = TapIfShown("Skip") || TapIfShown("Jump") || IsBoostReady() && TapIfShown("Boost") || TapIfShown("Go");
    }
}

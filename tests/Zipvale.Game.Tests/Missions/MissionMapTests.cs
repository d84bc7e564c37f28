/*
 * Checks which rivals the mission map offers and on which tracks, how its counters move, and how
 * the card evolves. The constructor brings the game to the main menu, and OpenMap enters the map
 * as Voren. Win saves the pieces and the beaten track, then reopens the map, which works out the
 * result. Progress passes between openings through saved keys, so a test can stage a situation by
 * writing them before OpenMap. The properties read the live map each time.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Missions;

/// <summary>Plays the real map in the real game. Wins are saved directly, without racing.</summary>
public sealed class MissionMapTests : PlayTest
{
    public MissionMapTests()
    {
        StartGame();
        WaitForView("MAIN_MENU");
    }

    /// <summary>
    /// Looked up at each use, so that tests see the map that is open now and not one from before
    /// OpenMap closed it.
    /// </summary>
    private static MissionMap Map => Scenes.FindComponent<MissionMap>()!;

    /// <summary>
    /// Reads the saved number but writes through the character data followed by SaveAll, so that
    /// the running game and the save agree.
    /// </summary>
    private static int Pieces
    {
        get => SaveManager.Instance.Load("Voren_COG_PIECES_COLLECTED", 0);
        set
        {
            var voren = Services.CharactersService.CharacterDatas.GetData(eTrainIDs.VOREN)!;
            voren.CogPiecesCollected = value;
            voren.SaveAll();
        }
    }

    private static (int Won, int Required) Counters => (Map.MissionMapUI.RivalsDefeated, Map.MissionMapUI.TotalRivals);

    private static List<RivalMissionIcon> ShownRivals =>
        [.. Map.CurrentMissions.Where(static rival => rival._visualContainer.SceneObject.IsActive)];

    /// <summary>
    /// Covers the current missions whether their icons are visible or not, unlike ShownRivals. On a
    /// first visit the two can differ.
    /// </summary>
    private static List<(eTrainIDs, eTrackTypes)> Layout =>
        [.. Map.CurrentMissions.Select(static rival => (rival.RivalId, rival.MissionAnchor!.TrackType))];

    [Fact]
    public void TheFirstVisitsShowOneRivalOnTheFirstTrack()
    {
        // Repeats the fresh start six times, because a track chosen at random could be the right
        // one by chance on a single visit.
        for (var visit = 0; visit < 6; visit++)
        {
            MissionMap.ResetAllProgression();
            OpenMap();
            Assert.Equal(eTrackTypes.FUNNEL_TUNNEL, Assert.Single(ShownRivals).MissionAnchor!.TrackType);
            Assert.Equal(1, Map.NumberOfPlayableTracksInUse);
        }

        Win();
        Assert.Equal(2, ShownRivals.Count);
        Assert.Equal((1, 6), Counters);
    }

    [Fact]
    public void RivalsComeInPoolOrderNeverOnTheTrackJustWonAndStayBetweenVisits()
    {
        var pool = Services.RivalDataService.RivalDataAsset.GetPoolOfRivals(eTrainIDs.VOREN, 1);
        OpenMap();
        var met = Map.CurrentMissions.Select(static rival => rival.RivalId).ToList();
        for (var wins = 1; wins < 6; wins++)
        {
            var track = Win();
            // Rivals who stay on the map are added again after each win. Distinct keeps their
            // first appearance, which gives the order in which they were met.
            met.AddRange(ShownRivals.Select(static rival => rival.RivalId));
            Assert.DoesNotContain(ShownRivals, rival => rival.MissionAnchor!.TrackType == track);
            Assert.Equal((wins, 6), Counters);

            // Reopening without a win must restore the same rivals on the same tracks in the same
            // order.
            var layout = Layout;
            OpenMap();
            Assert.Equal(layout, Layout);
        }

        Assert.Equal(pool, met.Distinct().Take(pool.Count));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The win adds 2 pieces, so the cases reach 12, 36 and 72. The counters start again at 0 of
    /// 12, 18 and 36; only the last case names Voren for the foil offer.
    /// </summary>
    [Theory]
    [InlineData(10, 0, 12, "", true)]
    [InlineData(34, 0, 18, "", false)]
    [InlineData(70, 0, 36, "Voren", true)]
    public void TheWinThatEvolvesTheCardEndsAtTheTitle(
        int pieces,
        int won,
        int required,
        string foilTrain,
        bool hasVoices
    )
    {
        UserPreferences.VoiceoversEnabled = hasVoices;
        Pieces = pieces;
        OpenMap();
        Win(evolves: true);
        // Neither the back button nor Escape may interrupt the evolution, which returns to the
        // main menu by itself.
        Tap(Find("Back")!);
        Press(Key.Escape);
        Assert.Equal("MISSION_SELECTION", CurrentViewKey);

        WaitForView("MAIN_MENU", seconds: hasVoices ? 36 : 17);
        Assert.True(TouchManager.Instance.IsHandlingTouches);
        Assert.Equal(foilTrain, CharactersService.GetFoilUpSellCharacterName());
        OpenMap();
        Assert.Equal((won, required), Counters);
        // The panel is expected to be hidden once the foil offer names Voren, and shown before
        // that.
        Assert.Equal(foilTrain == "", Map.MissionMapUI.SceneObject.IsActive);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheCardThatEvolvesStaysOnScreenWhenTheWindowChangesItsShape()
    {
        Screen.Resize(1600, 720);
        Pieces = 10;
        OpenMap();
        Win(evolves: true);
        Play(5);

        // The shape goes from about 2.2 to 1.3 times as wide as high in the middle of the
        // evolution. A card position worked out once for the wide window could end up outside the
        // narrow one.
        Screen.Resize(1024, 768);
        Play();

        Assert.True(ScreenUtility.IsPointOnScreen(Map.MissionMapUI.Card.Transform.Position, edgeBuffer: -100));
    }

    [Fact]
    public void AnotherVersionRebuildsTheMapFromThePiecesAndCountsFromTheLastEvolution()
    {
        // Only the pieces are set, with no rivals or level, so the map must derive both. Of the 30
        // pieces, 12 belong to the first evolution; the other 18 make 9 wins at 2 each, out of the
        // 12 that lead to 36.
        Pieces = 30;
        OpenMap();
        var pool = Services.RivalDataService.RivalDataAsset.GetPoolOfRivals(eTrainIDs.VOREN, 3);
        Assert.Equal(pool.Skip(3).Take(2), Map.CurrentMissions.Select(static rival => rival.RivalId));
        Assert.Equal((9, 12), Counters);
    }

    [Theory]
    [InlineData(-7)]
    [InlineData(99)]
    public void ASavedLevelThatDoesNotExistGivesWayToTheEarnedOne(int level)
    {
        // With this flag saved the map is past its first visit and shows more than one rival.
        SaveManager.Instance.Save("MISSION_FTUX_COMPLETED", true);
        OpenMap();
        var layout = Layout;
        SaveManager.Instance.Save("Voren_MissionRivalLevel", level);
        OpenMap();
        Assert.Equal(layout, Layout);
        // The invalid level is not just ignored: the save itself must now hold the earned level 1.
        Assert.Equal(1, SaveManager.Instance.Load("Voren_MissionRivalLevel", 0));
        Assert.Empty(Errors);
    }

    [Fact]
    public void ASavedRivalWhoIsSwitchedOffLeavesTheMap()
    {
        SaveManager.Instance.Save("MISSION_FTUX_COMPLETED", true);
        OpenMap();
        var others = Layout.Skip(1).ToList();
        // Replaces the first saved rival with one the map does not accept. That mission disappears
        // without a substitute, and the others keep their places and order.
        SaveManager.Instance.Save("Voren_MissionRivalID_0", (int)eTrainIDs.HALDO);
        OpenMap();
        Assert.Equal(others, Layout);
    }

    [Fact]
    public void AWaveOfTheTopLevelFillsAllTracksAndPaysNothing()
    {
        Pieces = 72;
        OpenMap();
        // Wins without reward until four rivals are visible. The range check inside turns a map
        // that never fills up into a failure instead of an endless loop.
        for (var wins = 0; ShownRivals.Count < 4; wins++)
        {
            Assert.InRange(wins, 0, 18);
            Win(reward: 0);
        }

        var track = Win(reward: 0);
        Assert.Equal(4, Layout.DistinctBy(static mission => mission.Item2).Count());
        // With the tracks all in use, the newest rival takes the one just won, which lower levels
        // avoid.
        Assert.Equal(track, Layout[^1].Item2);
        Tap("Rival");
        Assert.Equal((7, 0), (Services.GameStatusService.RivalLevel, Services.GameStatusService.CurrentMissionReward));
    }

    [Fact]
    public void AWinOnATrackWithoutARivalIsForgottenButItsEvolutionPlays()
    {
        OpenMap();
        Pieces = 12;
        // Picks a track that no current rival occupies, so the win saved below matches nobody on
        // the map.
        var empty = Map._serializedMissionAnchors.First(anchor =>
            Layout.All(mission => mission.Item2 != anchor.TrackType)
        );
        SaveManager.Instance.Save("Voren_RecentlyDefeatedTrack", (int)empty.TrackType);
        OpenMap(evolves: true);
        // Twelve pieces would make six wins at 2 each, yet the panel still shows 5 of 6 as the
        // evolution begins.
        Assert.Equal((5, 6), Counters);
        WaitForView("MAIN_MENU");
        // The saved track must be gone afterwards, or the same win would be handled again on the
        // next visit.
        Assert.False(SaveManager.Instance.ContainsKey("Voren_RecentlyDefeatedTrack"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyTheFirstChoiceCountsAndNothingLeadsBackAfterIt(bool byRegion)
    {
        SaveManager.Instance.Save("MISSION_FTUX_COMPLETED", true);
        OpenMap();
        var (first, second) = (ShownRivals[0], ShownRivals[1]);
        var (rival, track) = (first.RivalId, first.MissionAnchor!.TrackType);
        // A rival can be chosen by the map region or by the icon; both must lead to the same race.
        Tap((byRegion ? first.MissionAnchor.Button : first.Button).SceneObject);
        // These inputs arrive after the choice is made. The status below must still name the first
        // rival and track, with a reward of 2.
        Tap(second.Button.SceneObject);
        Tap("Back");
        Press(Key.Escape);

        WaitUntil(static () => Find("VS") != null, seconds: 4);
        var status = Services.GameStatusService;
        Assert.Equal(
            (rival, track, 2),
            (status.TrainData2!.TrainID, status.TrackData!.TrackTypeID, status.CurrentMissionReward)
        );
        Assert.False(status.IsReversed);
    }

    [Fact]
    public void ARaceThatCannotBeShownLeadsBackToTheMapAndTheNextOneEndsTheGame()
    {
        Scenes.Register("GameScene", static () => new BrokenScene());
        try
        {
            OpenMap();
            ChooseRival();
            WaitUntil(static () => Find("VS") == null, seconds: 20);
            WaitForView("MISSION_SELECTION");
            // The first failed race only returns to the map. A second failure ends the game with a
            // message naming the missing resource.
            Assert.Null(Application.Failure);
            Play(1.7f);

            ChooseRival();
            WaitUntil(static () => Application.Failure is not null, seconds: 20);
            Assert.Equal("Textures/Dial is missing or damaged, and the game needs it.", Application.Failure);
        }
        finally
        {
            // Puts the content's own recipes back, because the broken scene sits in a registry
            // that later tests share.
            Resources.RegisterAll(typeof(Content.GameStart).Assembly);
        }

        void ChooseRival()
        {
            Tap(ShownRivals[0].Button.SceneObject);
            WaitUntil(static () => Find("VS") != null, seconds: 4);
        }
    }

    [Fact]
    public void TheCopiesOfARivalAndOfTheSidePanelShowWhomTheyAreGiven()
    {
        OpenMap();
        var champion = SceneObject.Copy(ShownRivals[0], Map.Transform);
        champion.Init(eTrainIDs.WINSA, 7);
        Play();
        Assert.Equal((0, true), (CountIn<MissionStarsContainer>(champion), champion._iconBorderRenderer.IsEnabled));
        // Copied from the level 7 champion and not from a fresh icon, so Init must bring back the
        // star and switch off the border that the source had.
        var beginner = SceneObject.Copy(champion, Map.Transform);
        beginner.Init(eTrainIDs.WINSA, 1);
        Play();
        Assert.Equal((1, false), (CountIn<MissionStarsContainer>(beginner), beginner._iconBorderRenderer.IsEnabled));

        var panel = SceneObject.Copy(Map.MissionMapUI, Map.MissionMapUI.Transform.Parent!);
        panel.Init(eTrainIDs.WINSA, showNextEvolution: true);
        Play();
        // Exactly one card, and Winsa's: the card copied along with the panel must not remain
        // beside a new one.
        Assert.Equal((1, eTrainIDs.WINSA), (CountIn<CharacterCard>(panel), panel.Card.ID));

        // Inactive objects are counted too, so that hidden leftovers do not go unnoticed.
        static int CountIn<T>(Component part)
            where T : Component => part.SceneObject.GetComponentsInChildren<T>(includeInactive: true).Count;
    }

    [Fact]
    public void BirdsAndBalloonsKeepComingAFewAtATime()
    {
        OpenMap();
        var sky = Scenes.FindComponent<MapAerialObjectsController>()!;
        Assert.Equal(sky.MAX_CONCURENT_FLYING_OBJECTS, sky.GetNumberOfPlayingAerialObjects());
        sky.MAX_CONCURENT_FLYING_OBJECTS = 1;
        // Lowering the limit does not have to remove objects already in flight, so 50 seconds give
        // them time to leave. One must still be flying at the end.
        Play(50);
        Assert.Equal(1, sky.GetNumberOfPlayingAerialObjects());

        sky.StopAllAerialObjects();
        Assert.Equal((0, false), (sky.GetNumberOfPlayingAerialObjects(), sky.IsActive));

        // Pet is a bird that the controller did not create. The copy must keep it and hold one
        // object for each entry of its data, hence the count plus one.
        SceneObject.Copy(Resources.Require<MapAerialObject>("Prefabs/Aerials/Bird"), sky.Transform).Name = "Pet";
        var copy = SceneObject.Copy(sky, sky.Transform.Parent!);
        Play();
        Assert.NotNull(copy.Transform.Find("Pet"));
        Assert.Equal(
            sky._aerialData.Count + 1,
            copy.SceneObject.GetComponentsInChildren<MapAerialObject>(includeInactive: true).Count
        );
        Assert.Empty(Errors);
    }

    /// <summary>Saves a win against the first rival as a race would, and returns to the map.</summary>
    private eTrackTypes Win(int reward = 2, bool evolves = false)
    {
        // Read before the map reopens, since the rivals are rearranged by then. Pieces and track
        // must both be saved before OpenMap, which evaluates them.
        var track = ShownRivals[0].MissionAnchor!.TrackType;
        Pieces += reward;
        SaveManager.Instance.Save("Voren_RecentlyDefeatedTrack", (int)track);
        OpenMap(evolves);
        return track;
    }

    private void OpenMap(bool evolves = false)
    {
        if (CurrentViewKey == "MISSION_SELECTION")
        {
            // The map must be closed before it opens again, and this screen has the least content.
            Flow.TriggerAction("GO_TO_BUFFER");
            WaitForView("BUFFER");
        }

        // Game mode and the player's train are set before the transition, because the map is built
        // for them.
        var status = Services.GameStatusService;
        (status.GameMode, status.TrainData1) = (
            eGameModes.SINGLE_PLAYER,
            status.TrainCollection.FindById(eTrainIDs.VOREN)
        );
        Flow.TriggerAction("GO_TO_MISSION_SELECTION", new() { ["SHOULD_EVOLVE_CARD"] = evolves });
        WaitForView("MISSION_SELECTION");
        Play(1.7f);
    }

    /// <summary>
    /// Fails while the scene is being built, as a missing texture would. The resource name turns up
    /// in the failure message that the test compares.
    /// </summary>
    private sealed class BrokenScene : SceneRecipe
    {
        protected override void Build() => throw new MissingResourceException("Textures/Dial");
    }
}

using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests;

/// <summary>The showcase opens with ten pieces won, four of them on the wheel, and one cog of acceleration.</summary>
public sealed class PayoffTests : PlayTest
{
    public PayoffTests()
    {
        StartShowcase("Payoff");
        WaitForView(CARD_EVOLUTION_VIEW_KEY);
    }

    private static CardEvolutionSceneView View => (CardEvolutionSceneView)Flow.CurrentView!;

    private static CogUpgradeSequence Upgrade => View._cogUpgradeSequence;

    private static CharacterData Voren => Services.CharactersService.CharacterDatas.GetData(eTrainIDs.VOREN)!;

    private static Vector2 Cog => ScreenPointOf(Find("DraggableCog")!);

    private static (int, int, int) Stats =>
        (Voren.CurrentStartingSpeedStat, Voren.CurrentAccelerationStat, Voren.CurrentBoostStat);

    [Theory]
    [InlineData("RowStartingSpeed", 1, 1, 0)]
    [InlineData("RowAcceleration", 0, 2, 0)]
    [InlineData("RowBoost", 0, 1, 1)]
    public void AFullWheelIsSavedAtTheCheckmarkAndNotBefore(string row, int speed, int acceleration, int boost)
    {
        var analytics = TelemetryListener.Begin();
        WaitForPanel();
        Tap(row);
        Press(Key.Escape);
        Play(1);
        Assert.Equal((CARD_EVOLUTION_VIEW_KEY, 10), (CurrentViewKey, Saved("COG_PIECES_COLLECTED")));

        Tap("Confirm");
        WaitForView(MISSION_SELECTION_VIEW_KEY, seconds: 10);

        Voren.LoadAll();
        Assert.Equal(
            (12, 0, (speed, acceleration, boost)),
            (Voren.CogPiecesCollected, Voren.CogWheelProgression, Stats)
        );
        Assert.Equal(true, Flow.CurrentView!.GetParameter("SHOULD_EVOLVE_CARD"));
        Assert.Equal("1", analytics.Events["get_reward"]["nb_cogs_previous_placed"]);
        Assert.Equal(1, SaveManager.Instance.Load("TOTAL_COGS_WON", 0));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(1, CARD_EVOLUTION_VIEW_KEY)]
    [InlineData(14, MISSION_SELECTION_VIEW_KEY)]
    public void ANewLookThatTheChildMissedComesAtTheNextVisitToTheMapAndOnlyOnce(float closedAfter, string view)
    {
        WaitForPanel();
        Tap("RowBoost");
        Tap("Confirm");
        Play(closedAfter);
        Assert.Equal((view, null), (CurrentViewKey, Find("Evolution/Caption")));

        ReopenMap();
        WaitUntil(static () => Find("Evolution/Caption") != null, seconds: 20);
        ReopenMap();
        Play(20);
        Assert.Equal((MISSION_SELECTION_VIEW_KEY, null), (CurrentViewKey, Find("Evolution/Caption")));
        Assert.Empty(Errors);
    }

    [Fact]
    public void OnANarrowScreenTheFusedCogStaysRoundAsItLeavesTheWheel()
    {
        QuitGame();
        Screen.Resize(1024, 768);
        StartShowcase("Payoff");
        WaitForView(CARD_EVOLUTION_VIEW_KEY);
        Play(9);

        var cog = View._cogPayoff.SceneObject.GetComponentsInChildren<MeshRenderer>().Single().Bounds.Size;
        Assert.Equal(cog.X, cog.Y, cog.X * 0.05);
    }

    [Fact]
    public void TheBeamReachesBothSidesOfAWindowThatGrows()
    {
        Screen.Resize(1600, 720);
        Play();

        Assert.True(View._payoffLaser._pinkLaserParticle.MinSize.X > ScreenUtility.ScreenWidth);
    }

    [Fact]
    public void ACogThatIsDraggedAboutIsNeverLostOrDoubled()
    {
        WaitForPanel();
        var home = Cog;

        Drag(Cog, new Vector2(Screen.Width - 1, Screen.Height - 1));
        Assert.Equal((0, 1, 0), Stats);
        Assert.InRange(Vector2.Distance(home, Cog), 0, 3);

        Drag(Cog, Row("Boost"));
        Assert.Equal((0, 1, 1), Stats);

        Tap("RowAcceleration");
        Assert.Equal((0, 1, 1), Stats);

        Drag(Cog, Row("StartingSpeed"));
        Assert.Equal((1, 1, 0), Stats);

        // A finger that moves a little has tapped the cog, and takes it back.
        Drag(Cog, Cog + new Vector2(20, 25));
        Assert.Equal((0, 1, 0), Stats);
        Assert.Null(Find("Confirm"));
    }

    [Fact]
    public void ASecondFingerAndADoubleTapPlaceOneCogAndSaveOnce()
    {
        WaitForPanel();
        var (cog, boost, speed) = (Cog, Row("Boost"), Row("StartingSpeed"));
        FingerDown(cog.X, cog.Y);
        Play();
        FingerMove(speed.X, speed.Y + 40);
        Play();
        Tap(boost, finger: 1);
        FingerUp(speed.X, speed.Y);
        Play();
        Assert.Equal((0, 1, 1), Stats);

        // The first finger holds the placed cog, and drags it after the checkmark was tapped.
        var (grip, checkmark) = (Cog, ScreenPointOf(Find("Confirm")!));
        FingerDown(grip.X, grip.Y);
        Play();
        Tap(checkmark, finger: 1);
        Tap(checkmark, finger: 1);
        FingerMove(speed.X, speed.Y);
        Play();
        FingerUp(speed.X, speed.Y);
        Tap(boost);
        WaitForView(MISSION_SELECTION_VIEW_KEY, seconds: 10);

        Assert.Equal(((0, 1, 1), 1, 12), (Stats, Saved("CURRENT_BOOST_STAT"), Saved("COG_PIECES_COLLECTED")));
        Assert.Empty(Errors);
    }

    [Fact]
    public void LosingTheFocusSendsADraggedCogHome()
    {
        WaitForPanel();
        var (home, row) = (Cog, Row("Boost"));
        FingerDown(home.X, home.Y);
        Play();
        FingerMove(row.X, row.Y);
        Play();

        Application.SetFocus(false);
        Play();

        Assert.Equal((0, 1, 0), Stats);
        Assert.InRange(Vector2.Distance(home, Cog), 0, 3);
    }

    [Fact]
    public void TheHandShowsTheFirstOpenSocketUntilTheCogHasBeenPlacedOnce()
    {
        WaitForPanel();
        var (ghost, socket) = (
            Upgrade._ghostCogRenderer.Transform,
            Upgrade._cogUpgradePanel.GetFirstOpenSocketPosition()
        );
        WaitUntil(() => Vector2.Distance(ghost.Position.XY(), socket.XY()) < 1, seconds: 12);

        Tap("RowBoost");
        Play(0.6f);
        Tap("RowBoost");
        for (var second = 0; second < 12; second++)
        {
            Play(1);
            Assert.Null(Find("HintHand"));
        }
    }

    [Fact]
    public void AFullRowRefusesTheCogAndWithAllFullTheCheckmarkGoesOn()
    {
        Voren.CurrentStartingSpeedStat = Voren.CurrentAccelerationStat = Voren.CurrentBoostStat = 4;
        WaitForPanel();

        Tap("RowBoost");
        Drag(Cog, Row("Acceleration"));
        Tap("Confirm");
        WaitForView(MISSION_SELECTION_VIEW_KEY, seconds: 10);

        Assert.Equal(((4, 4, 4), 12), (Stats, Saved("COG_PIECES_COLLECTED")));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PiecesThatTheRaceHasSavedFlyInAndLeadBackToTheMap(bool hasVoices)
    {
        UserPreferences.VoiceoversEnabled = hasVoices;
        AudioManager.Instance.EnableVO(hasVoices);
        Flow.TriggerAction(GO_TO_MAIN_MENU);
        WaitForView(MAIN_MENU_VIEW_KEY);
        var status = Services.GameStatusService;
        status.GameMode = eGameModes.SINGLE_PLAYER;
        status.TrainData1 = status.TrainCollection.FindById(eTrainIDs.VOREN);
        (status.TrainAwaitingPayoff, status.CurrentMissionReward) = (eTrainIDs.VOREN, 2);
        CogPayoff.WasCogProgressionSavedOnRaceWon = true;

        Flow.TriggerAction(GO_TO_CARD_EVOLUTION);
        WaitForView(CARD_EVOLUTION_VIEW_KEY);
        var wheel = View.Card!.GearProgression!.CogPiecesContainer.SceneObject;
        Assert.Equal(
            2,
            wheel.GetComponentsInChildren<Renderer>(true).Count(static piece => piece.SceneObject.IsActiveSelf)
        );
        Play(6);
        Assert.Equal(4, wheel.GetComponentsInChildren<Renderer>().Count);
        WaitForView(MISSION_SELECTION_VIEW_KEY, seconds: hasVoices ? 12 : 5.5f);

        Assert.Equal(false, Flow.CurrentView!.GetParameter("SHOULD_EVOLVE_CARD"));
        Assert.Equal((10, 4), (Saved("COG_PIECES_COLLECTED"), Saved("COG_PROGRESSION")));
        Assert.Equal((eTrainIDs.NONE, 0), (status.TrainAwaitingPayoff, status.CurrentMissionReward));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("ru")]
    [InlineData("zh-Hant")]
    public void TheBannerAndTheMessageFitTheScreen(string locale)
    {
        CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse(locale);
        WaitForPanel();
        Tap("RowStartingSpeed");
        Tap("Confirm");
        Play(3);

        var (name, word) = (Upgrade._trainSpecialNameSprite!, Upgrade._trainSpecialStatusTextSprite!);
        Assert.Equal("UPGRADED_ _" + TrainCaption.Language, word.CurrentSprite);
        Assert.True(name.MeshRenderer!.Bounds.Max.X < word.MeshRenderer!.Bounds.Min.X);
        Assert.True(word.MeshRenderer.Bounds.Max.X < ScreenUtility.HalfScreenWidth);
        Assert.InRange(Upgrade._upgradedText.GetComponent<TextMesh>()!.Bounds.Size.X, 100, 620);
    }

    [Fact]
    public void LeavingTheScreenGivesBackTheTrainsPicture()
    {
        var picture = WatchPicture();
        WaitForPanel();
        Flow.TriggerAction(GO_TO_MAIN_MENU);
        WaitForView(MAIN_MENU_VIEW_KEY);
        Play(1);

        Resources.ReleaseUnused(waitsForMemory: true);

        Assert.False(picture.IsAlive);

        static WeakReference WatchPicture() => new(View.Card!._characterPictureRenderer!.SharedMaterial!.MainTexture);
    }

    private static int Saved(string key) => SaveManager.Instance.Load("Voren_" + key, -1);

    private static Vector2 Row(string stat) => ScreenPointOf(Find("Row" + stat)!);

    private static void Drag(Vector2 from, Vector2 to)
    {
        FingerDown(from.X, from.Y);
        Play();
        FingerMove(to.X, to.Y);
        Play();
        FingerUp(to.X, to.Y);
        Play();
    }

    /// <summary>Closes the game, starts it again and opens the map.</summary>
    private void ReopenMap()
    {
        QuitGame();
        StartGame();
        WaitForView(MAIN_MENU_VIEW_KEY);
        var status = Services.GameStatusService;
        status.GameMode = eGameModes.SINGLE_PLAYER;
        status.TrainData1 = status.TrainCollection.FindById(eTrainIDs.VOREN);
        Flow.TriggerAction(GO_TO_MISSION_SELECTION);
        WaitForView(MISSION_SELECTION_VIEW_KEY);
    }

    private void WaitForPanel()
    {
        Play();
        WaitUntil(static () => Upgrade._uiPanel.CurrentStatus == EliteUIPanel.ePanelStatus.SHOWN, seconds: 12);
    }
}

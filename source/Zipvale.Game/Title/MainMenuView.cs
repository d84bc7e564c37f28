/*
 * Runs the title screen from its intro to the action that leaves it. OnViewLoaded wires the
 * buttons and starts the intro; IntroFinished then unlocks input and decides between the hints, a
 * greeting and an advertisement. While nobody chooses, the hint timer punches the first button,
 * then the second, and starts again. A choice goes through Leave, which records the exit reason
 * and the next action before StartOutro; GoOn later triggers that action. StepBack and the touch
 * blocker close the screen to input while focus is away, and CloseView reports the exit reason
 * with the time spent.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// The title screen: one player, two players or the collection, with hints for a child who hesitates.
/// </summary>
public sealed partial class MainMenuView : ZVLView
{
    /// <summary>
    /// The wait before the first punch only: the timer starts again after the second button's
    /// punch, so with punches of 1.5 seconds a full round takes 15 + 1.5 + 1.5 = 18 seconds.
    /// </summary>
    public const float MAIN_MENU_ICONS_HINT_CYCLE_WAIT = 15;
    public const float CARD_COLLECTION_HINT_CYCLE_WAIT = 2;
    /// <summary>
    /// ReportFirstRun tests only whether this save key exists, so the stored value does not matter.
    /// </summary>
    public const string CUSTOM_USER_PROPERTIES_IS_INIT = "CUSTOM_USER_PROPERTIES_IS_INIT";
    public const string FIRST_LAUNCH_SINCE_UPDATE_2_0_KEY = "FIRST_LAUNCH_SINCE_UPDATE_2_0";

    /// <summary>Debug action: opens the payoff with a free cog.</summary>
    internal UIButton? _forceCardUpgradeButton;
    internal UIButton _cardsCollectionButton = null!;
    internal UIButton _onePlayerButton = null!;
    internal UIButton _twoPlayerButton = null!;

    /// <summary>The button itself triggers the flow action that opens the settings.</summary>
    internal UIButton _settingsButton = null!;
    internal float _iPhoneScaling = 1.1f;
    internal float _buttonAnimationDuration = 1.5f;

    /// <summary>Added to a button's scale at the height of its hint.</summary>
    internal float _buttonAnimationScale = 1.1f;
    internal float _buttonAnimationRebound = 0.5f;
    /// <summary>
    /// Turned off by IntroFinished once the collection hint plays, so that the player buttons do
    /// not punch at the same time.
    /// </summary>
    internal bool _hintAnimation = true;
    internal ZVLCardCollectionHint? _cardCollectionHint;
    internal SceneObject? _touchBlocker;
    internal AudioClip? _mainMenuMusic;

    private readonly Timer _hintTimer = new(MAIN_MENU_ICONS_HINT_CYCLE_WAIT);
    /// <summary>
    /// Serves as a stopwatch: Update advances it and CloseView reads TimeSpent. LoseFocus pauses
    /// the hint timer but not this one.
    /// </summary>
    private readonly Timer _durationTimer = new(9999);
    private Tween? _playerOneInactiveHintTweener;
    private Tween? _playerTwoInactiveHintTweener;
    /// <summary>
    /// Written by Leave and read by GoOn. Once it has a length, Leave and OnSettingsButtonFired
    /// ignore further taps.
    /// </summary>
    private string _nextFlowLocation = "";
    private string _exitReason = "";

    /// <summary>
    /// OnViewLoaded overwrites this with the status flag, so a value set before loading is lost.
    /// OnFocusGain sets it again after a dialog prompt.
    /// </summary>
    public bool PlayIntro { get; set; } = true;

    private static GameStatusService Status => ApplicationServices.Instance.GameStatusService;

    private UIButton[] Buttons => [_onePlayerButton, _twoPlayerButton, _settingsButton, _cardsCollectionButton];

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        HubButton.ReloadConfiguration();
        _durationTimer.Start();
        TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonFinished += OnHubButtonClosed;
        TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonOpening += OnHubButtonOpening;
        CustomVOController.StopAllVoiceOvers();
        PlayIntro = Status.PlayMainMenuIntroAnimation;
        if (PlayIntro)
        {
            CustomVOController.PlayVoiceOverQueuedOnce("TITLESCREEN_ACCESSED");
            ApplicationServices.Instance.CharactersService.CharacterDatas.SetAllCharacterCustomUserProperties();
        }

        Status.GameMode = eGameModes.NONE;
        PlayMusicIfSilent();
        _cardsCollectionButton.ButtonFiredResponse += OnCardsCollectionButtonFired;
        _onePlayerButton.ButtonFiredResponse += OnOnePlayerButtonFired;
        _twoPlayerButton.ButtonFiredResponse += OnTwoPlayerButtonFired;
        _settingsButton.ButtonFiredResponse += OnSettingsButtonFired;
        _cardCollectionHint.OrNull()?.Init(CARD_COLLECTION_HINT_CYCLE_WAIT);
        _hintTimer.OnDone = PlayPlayerOneHint;
        LayOutButtons();
        StartIntro();
        ReportFirstRun();
    }

    protected override void Update()
    {
        base.Update();
        _hintTimer.Update();
        _durationTimer.Update();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The manager can be gone before this view. If it still exists it must let go of the
        // handlers, or its events would go on calling a destroyed view.
        if (!TavroNetworkHubButtonManager.IsInstanceNull)
        {
            TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonFinished -= OnHubButtonClosed;
            TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonOpening -= OnHubButtonOpening;
        }

        // The buttons, their handlers and their tweens end with the scene.
        Destroy(_cacheWhiteFlashMaterial);
    }

    /// <summary>
    /// Rejects other actions during the outro. The action of the chosen button would otherwise be lost, and the title
    /// would remain without its buttons.
    /// </summary>
    public override bool OnTriggerAction(string action, Dictionary<string, object?>? parameters) =>
        base.OnTriggerAction(action, parameters) && _outroPlayerIconAnimationSequence is null;

    public override void GainFocus(Dictionary<string, object?>? parameters)
    {
        base.GainFocus(parameters);
        _hintTimer.Resume();
        ShowIntroPanels(ELITE_PANEL_ANIMATION_DURATION);
    }

    public override void LoseFocus(Dictionary<string, object?>? parameters)
    {
        base.LoseFocus(parameters);
        StepBack();
        _hintTimer.Pause();
    }

    public override void CloseView(Dictionary<string, object?>? parameters)
    {
        base.CloseView(parameters);
        // The cast drops the fraction: 12.9 seconds are reported as "12". The invariant culture
        // keeps the text independent of the device's locale.
        Telemetry.Close_main_menu(_exitReason, ((int)_durationTimer.TimeSpent).ToString(CultureInfo.InvariantCulture));
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        _touchBlocker.OrNull()?.SetActive(false);
        ShowIntroPanels(ELITE_PANEL_ANIMATION_DURATION);
        HubButton.ReloadConfiguration();
        // Coming back from a dialog prompt replays the intro, even though IntroFinished has
        // cleared the status flag by then.
        if (FlowManager.Instance.LastActiveViewKey == DIALOG_PROMPT_VIEW_KEY)
        {
            PlayIntro = true;
            StartIntro();
        }

        PlayMusicIfSilent();
        HubButton.Show(MAIN_MENU_HUB_BUTTON_LOCATION, null);
    }

    protected override void OnFocusLost()
    {
        base.OnFocusLost();
        StepBack();
        HubButton.Remove();
    }

    /// <summary>The advertisement for the screen from which the title was opened, if any.</summary>
    internal static string? AdLocationAfter(string previousViewKey) =>
        previousViewKey switch
        {
            PLAYER_SELECTION_VIEW_KEY or TWO_PLAYER_SELECTION_VIEW_KEY or CARD_COLLECTION_VIEW_KEY => "HomeButton",
            INITIALIZER_VIEW_KEY or ADVERTISEMENT_WARNING_VIEW_KEY or DIALOG_PROMPT_VIEW_KEY or LANDING_PAGE =>
                "Launch",
            _ => null,
        };

    /// <summary>
    /// Multiplies the present scale, so it must run once per load: a second run at 1.1 would leave
    /// a factor of 1.21.
    /// </summary>
    private void LayOutButtons()
    {
        if (GenericFunctions.DeviceType == eDeviceType.IPHONE)
        {
            foreach (var button in Buttons)
            {
                GenericFunctions.MultiplyLocalScale(button.Transform, _iPhoneScaling, _iPhoneScaling, 1);
            }
        }

        (_p1BaseScale, _p2BaseScale) = (P1Transform.LocalScale, P2Transform.LocalScale);
    }

    /// <summary>
    /// Does two jobs once per save: a key is written the first time, and its presence skips the job
    /// from then on. The keys are tested separately, so one job can still be due when the other is
    /// done.
    /// </summary>
    private static void ReportFirstRun()
    {
        var saves = SaveManager.Instance;
        if (!saves.ContainsKey(CUSTOM_USER_PROPERTIES_IS_INIT))
        {
            saves.Save(CUSTOM_USER_PROPERTIES_IS_INIT, true);
            TelemetryCustomUserPropertiesHandler.ResetAllCustomUserProperties();
        }

        if (!saves.ContainsKey(SavingManagerRelated.TELEMETRY_FTUX_STARTED_KEY))
        {
            Telemetry.FTUX_Solo_Started();
            saves.Save(SavingManagerRelated.TELEMETRY_FTUX_STARTED_KEY, true);
        }
    }

    private void IntroFinished()
    {
        Status.PlayMainMenuIntroAnimation = false;
        _touchBlocker.OrNull()?.SetActive(false);
        _whiteFlashMeshRenderer.OrNull()?.IsEnabled = false;
        // The intro can end while another view covers the title; showing the hub button is then
        // left to OnFocusGain.
        if (State != ViewStateId.FocusLost)
        {
            HubButton.Show(MAIN_MENU_HUB_BUTTON_LOCATION, null);
        }

        // Cards waiting to be flipped take precedence over the button hints. Reset stops timers
        // left from an earlier run before the loop starts afresh.
        if (_cardCollectionHint != null && Status.TrainCollection.CardsNeedFlipping())
        {
            _cardCollectionHint.Reset();
            _cardCollectionHint.PlayHint(loop: true);
            _hintAnimation = false;
        }

        if (_hintAnimation)
        {
            StartHintTimer();
        }

        // The greeting is tried first, and an advertisement follows only if no popup was opened.
        // Coming from the card collection gives "HomeButton"; an unlisted view gives null and so
        // no advertisement.
        if (!GreetReturningPlayer() && AdLocationAfter(FlowManager.Instance.LastActiveViewKey) is { } location)
        {
            AdvertisementHelper.PreloadAdvertisement(location, ignorePlaytimeTimer: false);
            AdvertisementHelper.ShowAdvertisement(location, 0, "", ignoreTimers: false);
        }

        if (_forceCardUpgradeButton != null)
        {
            // Removing before adding keeps a single subscription when the intro finishes more than
            // once; otherwise one tap would trigger the action several times.
            _forceCardUpgradeButton.ButtonFiredResponse -= OnForceUpgradePayoffButton;
            _forceCardUpgradeButton.ButtonFiredResponse += OnForceUpgradePayoffButton;
        }
    }

    /// <summary>
    /// Greets the player if there is already progress when the title opens for the very first time: it must have been
    /// made on another device or with an older version.
    /// </summary>
    private bool GreetReturningPlayer()
    {
        var saves = SaveManager.Instance;
        if (saves.ContainsKey(FIRST_LAUNCH_SINCE_UPDATE_2_0_KEY))
        {
            return false;
        }

        // Saved before the conditions are checked, so there is one chance: a launch without
        // progress, or with the title covered, uses it up. The result of TriggerAction is passed
        // on, so a refused popup still lets the caller show an advertisement.
        saves.Save(FIRST_LAUNCH_SINCE_UPDATE_2_0_KEY, true);
        return State != ViewStateId.FocusLost
            && ApplicationServices.Instance.CharactersService.CharacterDatas.HasProgress
            && FlowManager.Instance.TriggerAction(GO_TO_RETURNING_USERS_POPUP);
    }

    /// <summary>
    /// Starts the hint timer. While another view covers the title, the timer starts only when the focus returns.
    /// </summary>
    private void StartHintTimer()
    {
        if (State != ViewStateId.FocusLost)
        {
            _hintTimer.Start();
        }
    }

    private void PlayPlayerOneHint()
    {
        (_playerOneInactiveHintTweener ??= Punch(P1Transform, PlayPlayerTwoHint)).Restart();
        CustomVOController.PlayVoiceOver("TITLESCREEN_HINT", timerDelay: CustomVOController.DEFAULT_VO_WAIT_TIME);
    }

    /// <summary>
    /// Closes the circle: the end of this punch starts the timer that leads back to
    /// PlayPlayerOneHint, unless the title has lost focus.
    /// </summary>
    private void PlayPlayerTwoHint() =>
        (_playerTwoInactiveHintTweener ??= Punch(P2Transform, StartHintTimer)).Restart();

    /// <summary>
    /// KeepAlive lets the cached tween be restarted after it has completed. Scale, duration and
    /// rebound are read when it is built, so later changes to those fields do not reach it.
    /// </summary>
    private Tween Punch(Transform button, Action then) =>
        button
            .PunchScale(
                new Vector3(_buttonAnimationScale, _buttonAnimationScale, 1),
                _buttonAnimationDuration,
                vibrato: 2,
                _buttonAnimationRebound
            )
            .KeepAlive()
            .OnComplete(then);

    private void PlayMusicIfSilent()
    {
        // This also runs whenever focus returns, and music that is already playing must not start
        // over.
        if (_mainMenuMusic != null && !AudioManager.Instance.HasLastingMusic)
        {
            ApplicationServices.Instance.AudioService.PlayMusic(_mainMenuMusic, fadeIn: false, forcePlay: true);
        }
    }

    /// <summary>
    /// Called from both LoseFocus and OnFocusLost, so it has to bear running twice. GainFocus shows
    /// the panels again but leaves the blocker on; OnFocusGain or IntroFinished lifts it.
    /// </summary>
    private void StepBack()
    {
        _touchBlocker.OrNull()?.SetActive(true);
        _introPanels.ForEach(static panel => panel.HideImmediate(stopAnimation: true));
    }

    private void OnOnePlayerButtonFired() =>
        Leave("individual_race", Telemetry.MainMenu_Solo_Tapped, eGameModes.SINGLE_PLAYER, GO_TO_PLAYER_SELECTION);

    private void OnTwoPlayerButtonFired() =>
        Leave("multi_race", Telemetry.MainMenu_Multi_Tapped, eGameModes.TWO_PLAYERS, GO_TO_TWO_PLAYER_SELECTION);

    private void OnCardsCollectionButtonFired() =>
        Leave("collection", Telemetry.MainMenu_Collection_Tapped, eGameModes.CARD_COLLECTION, GO_TO_CARD_COLLECTION);

    /// <summary>
    /// Does not go through Leave: there is no outro, and only the reason is noted. A choice already
    /// made keeps its own reason, while a later choice replaces this one.
    /// </summary>
    private void OnSettingsButtonFired()
    {
        if (_nextFlowLocation.Length == 0)
        {
            _exitReason = "settings";
        }
    }

    private static void OnForceUpgradePayoffButton() =>
        FlowManager.Instance.TriggerAction(
            GO_TO_CARD_EVOLUTION,
            new() { [CardEvolutionSceneView.FORCE_UPGRADE_KEY] = true }
        );

    private void OnHubButtonOpening() => Array.ForEach(Buttons, static button => button.SetEnabled(false));

    private void OnHubButtonClosed() => Array.ForEach(Buttons, static button => button.SetEnabled(true));

    private void Leave(string exitReason, Action report, eGameModes mode, string nextAction)
    {
        // A second finger may have been resting on another button.
        if (_nextFlowLocation.Length > 0 || State != ViewStateId.Opened)
        {
            return;
        }

        (_exitReason, _nextFlowLocation) = (exitReason, nextAction);
        // IntroFinished may have asked for an advertisement that is still waiting; without this it
        // could come up after the player has chosen.
        AdvertisementHelper.DropWaitingShows();
        report();
        Status.GameMode = mode;
        // Comes last, because GoOn relies on the next action recorded above.
        StartOutro();
    }

    private IEnumerator GoOn()
    {
        if (IsLowEnd())
        {
            yield return WaitForEndOfFrame.Instance;
        }

        // Must be cleared first: OnTriggerAction refuses actions while the sequence is set, so
        // this view would reject the one triggered below.
        _outroPlayerIconAnimationSequence = null;
        if (IsLowEnd())
        {
            BufferView.PassThrough(_nextFlowLocation);
        }
        else
        {
            FlowManager.Instance.TriggerAction(_nextFlowLocation);
        }
    }
}

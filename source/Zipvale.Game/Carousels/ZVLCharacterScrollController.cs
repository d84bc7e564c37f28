using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// One player's carousel of train cards. The card at its centre is the current train: the preview shows it, the voice
/// names it, and the player may confirm it.
/// </summary>
public sealed class ZVLCharacterScrollController : ZVLBaseScrollController
{
    public const float CHARACTER_NAME_VO_DELAY = 1;
    public const float MEDIUM_HINT_DURATION = 15;

    /// <summary>
    /// Seconds before the carousel, on a first visit, spins from row <see cref="CAROUSEL_INDEX"/> to the first row.
    /// </summary>
    public const float CAROUSEL_DURATION = 0.1f;
    public const int CAROUSEL_INDEX = 5;
    public const float CAROUSEL_ACCELERATION = 1.5f;

    private const float NameCoolDown = 2;

    internal UIButton? _upArrowButton;
    internal UIButton? _downArrowButton;

    /// <summary>Only for two players; both buttons are outside the carousel's own object.</summary>
    internal UIButton? _proceedButton;
    internal UIButton? _cancelButton;
    internal bool _isPlayerOne = true;
    internal ZVLMenuCheckmarkHint? _checkmarkHint;

    /// <summary>The settings of the arrows' idle animation.</summary>
    internal float _punch = 10;
    internal float _duration = 5;
    internal int _vibration = 2;
    internal float _elasticity = 0.5f;
    internal CharacterPreview? _chrPreview;
    internal AudioClip? _onScrollSnapAudio;

    private readonly Timer _characterVOTimer = new(CHARACTER_NAME_VO_DELAY) { IsHandlingPauseManager = true };
    private readonly Timer _carouselTimer = new(CAROUSEL_DURATION) { IsHandlingPauseManager = true };
    private Tween? _upArrowAnimation;
    private Tween? _downArrowAnimation;
    private CharacterCard? _currentCard;
    private Action? _onConfirmAction;
    private Action? _onButtonSwitch;
    private Action? _onSinglePlayerProceed;
    private int? _restingRowAtPress;
    private bool _countScroll;
    private bool _canBeSelected = true;

    /// <summary>Raised when the player has confirmed a train, or cancelled.</summary>
    public event Action? OnConfirmAction
    {
        add => _onConfirmAction = _onConfirmAction - value + value;
        remove => _onConfirmAction -= value;
    }

    /// <summary>Raised when another train is at the centre.</summary>
    public event Action? OnButtonSwitch
    {
        add => _onButtonSwitch = _onButtonSwitch - value + value;
        remove => _onButtonSwitch -= value;
    }

    /// <summary>Raised when the card at the centre is tapped, on a carousel without its own confirm button.</summary>
    public event Action? OnSinglePlayerProceed
    {
        add => _onSinglePlayerProceed = _onSinglePlayerProceed - value + value;
        remove => _onSinglePlayerProceed -= value;
    }

    /// <summary>The current train; null before the carousel has first moved.</summary>
    public ZVLTrainDataItem? TrainCard { get; private set; }

    public bool IsPlayerConfirmed { get; private set; }

    /// <summary>Whether train names are spoken; false until the screen's greeting has ended.</summary>
    public bool EnableVOs { get; set; }

    protected override bool IsAboutToGlide => _carouselTimer.IsStarted || base.IsAboutToGlide;

    private static GameStatusService Status => ApplicationServices.Instance.GameStatusService;

    private string ScrollerMemory =>
        _isPlayerOne ? Status.LeftCharacter_ScrollerMemory : Status.RightCharacter_ScrollerMemory;

    private bool IsTakenByOtherPlayer =>
        Status.IsTwoPlayers
        && GameABTestConfiguration.TWO_PLAYERS_LOCK_DUPLICATE_TRAIN
        && (_isPlayerOne ? Status.TrainData2 : Status.TrainData1) is { } other
        && other.TrainID == TrainCard?.TrainID;

    public void Initialize(eTrainIDs[] excludedTrains)
    {
        ZVLView.FitToBoxyScreen(_proceedButton);
        ZVLView.FitToBoxyScreen(_cancelButton);
        var trains = Status.TrainCollection.Trains.Where(train => !excludedTrains.Contains(train.TrainID));
        Initialize(this, [.. trains], showFaceUp: true);
        InitialScroll();

        _proceedButton.OrNull()?.ButtonFiredResponse += OnProceedButtonFired;
        _cancelButton.OrNull()?.ButtonFiredResponse += OnCancelButtonFired;
        _upArrowAnimation = InitArrow(_upArrowButton, OnUpArrowButtonDown, OnUpArrowButtonFired, _punch);
        _downArrowAnimation = InitArrow(_downArrowButton, OnDownArrowButtonDown, OnDownArrowButtonFired, -_punch);
        _checkmarkHint.OrNull()?.Init(MEDIUM_HINT_DURATION, _isPlayerOne);
        _characterVOTimer.OnDone = PlayCharacterNameVO;
    }

    protected override void Update()
    {
        base.Update();
        _characterVOTimer.Update();
        _carouselTimer.Update();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _proceedButton.OrNull()?.ButtonFiredResponse -= OnProceedButtonFired;
        _cancelButton.OrNull()?.ButtonFiredResponse -= OnCancelButtonFired;
        _upArrowAnimation?.Kill();
        _downArrowAnimation?.Kill();
        (_onConfirmAction, _onButtonSwitch, _onSinglePlayerProceed) = (null, null, null);
    }

    /// <summary>Glides to the train of the last visit, without the jump that a screen begins with.</summary>
    public void InitialScrollWithoutSnap()
    {
        if (ScrollerMemory.Length > 0)
        {
            var velocity = 2 * _scrollItemController.ScrollVelocity;
            _scrollItemController.ScrollTo(velocity, ScrollerMemory, scrollToClosest: true, ignoreCurrentIndex: false);
        }
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        if (IsPlayerConfirmed || !FollowSelection(subject))
        {
            return;
        }

        if (_countScroll || !_scrollItemController.IsScrolling)
        {
            NbScrolls++;
        }

        var previousCard = _currentCard;
        previousCard.OrNull()?.RefreshColorOverride();
        _currentCard = GetCardFromItemIndex(CurrentScrollItemIndex);
        TrainCard = GetRow(CurrentScrollItemIndex).FirstAnchor.DataItem as ZVLTrainDataItem;
        if (TrainCard is null)
        {
            return;
        }

        AudioManager.Instance.PlaySFX(_onScrollSnapAudio);
        _characterVOTimer.Start();
        _chrPreview.OrNull()?.CancelLoading();
        LightUpUnlessPassing();
        RestartHint(_checkmarkHint);
        Show(_proceedButton, true);
        _onButtonSwitch?.Invoke();
        RefreshUnavailableTrain();
    }

    /// <summary>Greys out the current train if the other player has taken it and duplicates are not allowed.</summary>
    public void RefreshUnavailableTrain()
    {
        if (!Status.IsTwoPlayers || !GameABTestConfiguration.TWO_PLAYERS_LOCK_DUPLICATE_TRAIN)
        {
            return;
        }

        if (IsTakenByOtherPlayer)
        {
            _canBeSelected = false;
            Show(_proceedButton, false);
            _currentCard.OrNull()?.GreyOutCard();
        }
        else if (!IsPlayerConfirmed)
        {
            _canBeSelected = true;
            Show(_proceedButton, true);
            _currentCard.OrNull()?.RefreshColorOverride();
        }
    }

    /// <summary>Chooses the train if the tapped card is the one at the centre.</summary>
    public void SelectedItemClicked(ZVLScrollRowItemAnchor slot)
    {
        if (!CanClickOnElements || slot.ItemName != _scrollItemController.GetSelectedComponent().OrNull()?.ItemID)
        {
            return;
        }

        // A touch that stops the moving cards must not choose one.
        if (_scrollItemController.CurrentScrollBehaviour!.IsLeftBetweenItems)
        {
            return;
        }

        if (_proceedButton != null)
        {
            OnProceedButtonFired();
        }
        else if (_onSinglePlayerProceed is { } proceed)
        {
            proceed();
            slot.OrNull()?.PlayPressedTweener();
        }
    }

    public void OnProceedButtonFired()
    {
        if (!CanClickOnElements || !_canBeSelected || IsTakenByOtherPlayer || IsPlayerConfirmed)
        {
            return;
        }

        // The button that takes the choice back appears in the place of the checkmark.
        Input.IgnoreSecondTap();
        SaveScrollerIndexMemory();
        SetPlayerTrain(TrainCard);
        IsPlayerConfirmed = true;
        Show(_proceedButton, false);
        _scrollItemController.StopScroll();
        PlayCharacterNameVOForced();
        Show(_cancelButton, true);
        _onConfirmAction?.Invoke();
        if (IsDestroyed || !IsPlayerConfirmed)
        {
            // A handler has closed the screen, or has taken the choice back.
            return;
        }

        StopHint(_checkmarkHint);
        SceneObject.SetActive(false);
    }

    public void OnCancelButtonFired()
    {
        Input.IgnoreSecondTap();
        SceneObject.SetActive(true);
        IsPlayerConfirmed = false;
        Show(_proceedButton, true);
        Show(_cancelButton, false);
        SetPlayerTrain(null);
        RestartHint(_checkmarkHint);
        _onConfirmAction?.Invoke();
    }

    /// <summary>Stops the carousel for good, because the choice is final.</summary>
    public void DisableScrolling()
    {
        _carouselTimer.Stop();
        Freeze();
        Show(_upArrowButton, false);
        Show(_downArrowButton, false);
        StopHint(_checkmarkHint);
    }

    /// <summary>Enables or disables the buttons without changing their appearance.</summary>
    public void SetButtonsEnabled(bool enabled)
    {
        _proceedButton.OrNull()?.IsEnabled = enabled;
        _cancelButton.OrNull()?.IsEnabled = enabled;
    }

    /// <summary>Stores the current train, so that the next visit opens there.</summary>
    public void SaveScrollerIndexMemory()
    {
        if (_isPlayerOne)
        {
            Status.LeftCharacter_ScrollerMemory = TrainCard?.Name ?? "";
        }
        else
        {
            Status.RightCharacter_ScrollerMemory = TrainCard?.Name ?? "";
        }
    }

    public void PlaySelectedTrainWhistle() => _chrPreview.OrNull()?.PlayWhistle(null, spamGuard: false);

    public CharacterCard? GetCardFromItemIndex(int index) => GetRow(index).FirstAnchor.Card;

    /// <summary>Also shows the train in the preview.</summary>
    protected override void LightUp()
    {
        base.LightUp();
        RefreshUnavailableTrain();
        if (_chrPreview != null)
        {
            _chrPreview.NextTrainToLoad = TrainCard!.TrainID;
            _chrPreview.LoadTrain(TrainCard.TrainID, playWhistleOnLoad: false, setToUnlit: false);
        }
    }

    private void InitialScroll()
    {
        if (ScrollerMemory.Length > 0)
        {
            SnapToItem(ScrollerMemory);
        }
        else
        {
            ScrollCarousel();
        }
    }

    private void ScrollCarousel()
    {
        _carouselTimer.OnDone = StopScroll;
        _carouselTimer.Start();
        _scrollItemController.SnapToItem(CAROUSEL_INDEX);
    }

    private void StopScroll() => GlideTo(0, _scrollItemController.ScrollVelocity * CAROUSEL_ACCELERATION);

    /// <summary>Connects an arrow's events, and returns its idle animation.</summary>
    private Tween? InitArrow(UIButton? arrow, UIButtonResponse pressed, UIButtonResponse fired, float punch)
    {
        if (arrow == null)
        {
            return null;
        }

        arrow.ButtonDownResponse += pressed;
        arrow.ButtonFiredResponse += fired;
        arrow.ButtonUpResponse += OnArrowButtonUp;

        // A cancelled touch raises no other event, so the cards would never stop.
        arrow.ButtonCancelResponse += OnArrowButtonUp;
        return arrow.Transform.PunchPosition(new Vector3(0, punch, 0), _duration, _vibration, _elasticity).SetLoops(-1);
    }

    private void OnUpArrowButtonDown() => RunCards(upward: false);

    private void OnDownArrowButtonDown() => RunCards(upward: true);

    private void OnUpArrowButtonFired() => EndRun(_scrollItemController.ScrollToPrevious);

    private void OnDownArrowButtonFired() => EndRun(_scrollItemController.ScrollToNext);

    private void RunCards(bool upward)
    {
        // This is called repeatedly while a finger moves on the arrow.
        if (!_scrollItemController.CurrentScrollBehaviour!.IsScrollLooping)
        {
            _restingRowAtPress = _scrollItemController.IsScrolling ? null : CurrentScrollItemIndex;
        }

        ScrollerForArrow().OrNull()?.ScrollLoop(_scrollItemController.ScrollVelocity, upward);
    }

    /// <summary>Moves one step, unless holding the arrow has already moved to another card.</summary>
    private void EndRun(Action step)
    {
        if (_restingRowAtPress is { } row && row != CurrentScrollItemIndex)
        {
            OnArrowButtonUp();
        }
        else if (!IsPlayerConfirmed)
        {
            step();
        }
    }

    private void OnArrowButtonUp() => ScrollerForArrow().OrNull()?.StopScroll();

    /// <summary>
    /// Returns the scroller, or null once the player has confirmed. After the first use of an arrow, `NbScrolls` also
    /// counts the cards that a glide passes.
    /// </summary>
    private ScrollItemController? ScrollerForArrow()
    {
        _countScroll |= !IsPlayerConfirmed;
        return IsPlayerConfirmed ? null : _scrollItemController;
    }

    private void PlayCharacterNameVO()
    {
        if (Status.IsSinglePlayer)
        {
            PlayCharacterNameVOForced();
        }
    }

    private void PlayCharacterNameVOForced()
    {
        if (
            EnableVOs
            && TrainCard is not null
            && VOUtilities.TRAIN_IDS_TO_VO_NAME.TryGetValue(TrainCard.TrainID, out var name)
        )
        {
            CustomVOController.StopAllVoiceOvers();
            CustomVOController.PlayVoiceOver(name, timerDelay: NameCoolDown);
        }
    }

    private void SetPlayerTrain(ZVLTrainDataItem? train)
    {
        if (_isPlayerOne)
        {
            Status.TrainData1 = train;
        }
        else
        {
            Status.TrainData2 = train;
        }
    }

    private static void Show(UIButton? button, bool isShown) => button.OrNull()?.SceneObject.SetActive(isShown);
}

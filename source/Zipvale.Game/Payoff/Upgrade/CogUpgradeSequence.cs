/*
 * Lets one cog be put on a stat and taken off again until the checkmark is pressed. Init wires the
 * handlers while the cog is hidden, StartSequence opens the panel and allows placing, and
 * OnProceedPressed locks the choice, saves it and hides the panel. Dragging the cog, tapping it
 * and tapping a row all end in PlaceCog or TakeCogBack, which keep the panel, the drag handle, the
 * checkmark and the arrows in step. Both do nothing unless _isPlacing is set, and
 * _statCogWasPlaceIn tells which stat holds the cog.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;

namespace Zipvale.Game;

/// <summary>
/// Lets the child place a new cog on a stat, by dragging it or by tapping a row, and celebrates the stat. Nothing is
/// saved before the checkmark.
/// </summary>
public partial class CogUpgradeSequence : Component
{
    /// <summary>
    /// PlaceCog looks up the stat here without a fallback, so a stat that can take a cog but has no
    /// entry would throw. Each value names two voice lines: itself and the same name with "_INFO",
    /// such as UPGRADE_ACCELERATION_INFO.
    /// </summary>
    private static readonly Dictionary<eCharacterStat, string> s_statVoiceOvers = new()
    {
        [eCharacterStat.STARTING_SPEED] = "UPGRADE_START_SPEED",
        [eCharacterStat.ACCELERATION] = "UPGRADE_ACCELERATION",
        [eCharacterStat.BOOST] = "UPGRADE_SPECIALBOOST",
    };

    internal DraggableCog _draggableCog = null!;
    internal CogUpgradePanel _cogUpgradePanel = null!;
    internal TapPulseHint _tapPulseHint = null!;
    internal UIButton _startingSpeedButton = null!;
    internal UIButton _accelerationButton = null!;
    internal UIButton _boostButton = null!;
    internal UIButton _proceedButton = null!;
    internal BoxCollider _startingSpeedBoxCollider = null!;
    internal BoxCollider _accelerationBoxCollider = null!;
    internal BoxCollider _boostBoxCollider = null!;
    internal Transform _arrowsAnchor = null!;
    internal Transform _draggableCogStartAnchor = null!;
    internal AudioClip? _cogPlacedOnStatSFX;
    internal EliteUIPanel _uiPanel = null!;
    internal ParticleEmitter _placedCogParticleSystem = null!;

    private readonly List<Material> _materialCopies = [];
    private readonly Timer _durationTimer = new(9999) { IsHandlingPauseManager = true };
    private CharacterCard _card = null!;
    private CharacterData _characterData = null!;
    /// <summary>
    /// PlaceCog sets this together with _increasedStat, but TakeCogBack resets only this one, so
    /// _increasedStat is meaningful only while IsCogPlaced is true.
    /// </summary>
    private eCharacterStat _statCogWasPlaceIn;
    /// <summary>
    /// Read in Init, before a cog can improve a stat, so that OnProceedPressed can tell whether the
    /// upgrade changed the evolution.
    /// </summary>
    private eCharacterEvolution _initialEvolution;
    private Action<bool>? _onCompleteAction;

    /// <summary>The socket that the cog fills.</summary>
    private Transform? _increasedStat;

    /// <summary>Whether the cog can still be moved: from the start until the checkmark is pressed.</summary>
    private bool _isPlacing;
    /// <summary>
    /// Tells the end from the beginning, which _isPlacing can't: that is false both before
    /// StartSequence and after the checkmark.
    /// </summary>
    private bool _isConfirmed;

    private bool IsCogPlaced => _statCogWasPlaceIn != eCharacterStat.NONE;

    /// <summary>Prepares everything out of sight, while the payoff plays. Call this once.</summary>
    /// <param name="onComplete">Called at the end, with true if the card has earned a new look.</param>
    public void Init(CharacterCard card, Action<bool> onComplete)
    {
        _card = card;
        _characterData = ApplicationServices.Instance.CharactersService.CharacterDatas.GetData(card.ID)!;
        _cogUpgradePanel.Initalize(card.ID);
        _durationTimer.Start();
        InitHint();
        // ShowCheckmark resets and plays this hint, so the hint is set up before the first call.
        _tapPulseHint.Init(2, 0.3f);
        ShowCheckmark(false);

        // A second Init would add each handler again, and one press on a row would then place the
        // cog and take it straight back.
        _draggableCog.OnCogMoveBegan += OnCogMoveBegan;
        _draggableCog.OnCogReleased += OnCogReleased;
        _draggableCog.OnCogTapped += OnCogTapped;
        _startingSpeedButton.ButtonFiredResponse += OnStartingSpeedButtonPressed;
        _accelerationButton.ButtonFiredResponse += OnAccelerationPressed;
        _boostButton.ButtonFiredResponse += OnBoostPressed;
        _proceedButton.ButtonFiredResponse += OnProceedPressed;
        _uiPanel.OnCompleteCallback += OnPanelHidden;
        _onCompleteAction += onComplete;
        ShowCog(false);

        _initialEvolution = card.CurrentEvolution;
        InitCelebration();
    }

    protected override void Update()
    {
        _endingSequenceTimer.Update();
        _hintTimer.Update();
        _hintWaitTimer.Update();
        _durationTimer.Update();
    }

    protected override void OnApplicationFocus(bool hasFocus)
    {
        // Losing focus can cut off a drag, so a loose cog goes back to its start and the touches
        // are dropped. A placed cog stays in its socket.
        if (!hasFocus && _isPlacing && !IsCogPlaced)
        {
            SendCogHome();
            TouchManager.Instance.CancelAllTouches();
        }
    }

    /// <summary>
    /// The cog, the buttons and the panel are destroyed with this screen, so their handlers need no removal.
    /// </summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _cardTweener?.Kill();
        _trainUpgradedTweener?.Kill();
        KillHintTweens();
        // EndSequence checks for null, so a late call after this point reports nothing.
        _onCompleteAction = null;
        _materialCopies.DestroyAll();
    }

    public void StartSequence()
    {
        _isPlacing = true;
        var cog = _draggableCog.Transform;
        cog.SetParent(_draggableCogStartAnchor);
        cog.LocalPosition = cog.LocalScale = Vector3.One;
        ShowCog(true);
        _hint.SceneObject.SetActive(false);
        _hintTimer.Start();
        _draggableCog.Init();
        _uiPanel.Show(playSFX: false, triggerCallback: true);
        if (Stats.All(IsStatMaxedOut))
        {
            // No stat has an open socket: the checkmark saves the pieces, and no cog is placed.
            ShowCheckmark(true);
            _arrowsAnchor.SceneObject.SetActive(false);
            _hintDisabled = true;
        }
    }

    public void EndSequence(bool shouldEvolve) => _onCompleteAction?.Invoke(shouldEvolve);

    public bool IsStatMaxedOut(eCharacterStat stat) => _cogUpgradePanel.IsStatMaxedOut(stat);

    /// <summary>
    /// Tests the cog's centre, depth included, against the boxes of the rows. Where boxes overlap,
    /// starting speed wins over acceleration, and acceleration over boost. A maxed-out stat is
    /// returned too; OnCogReleased refuses it.
    /// </summary>
    public eCharacterStat GetDroppedOnStat()
    {
        var cog = _draggableCog.Transform.Position;
        return _startingSpeedBoxCollider.Bounds.Contains(cog) ? eCharacterStat.STARTING_SPEED
            : _accelerationBoxCollider.Bounds.Contains(cog) ? eCharacterStat.ACCELERATION
            : _boostBoxCollider.Bounds.Contains(cog) ? eCharacterStat.BOOST
            : eCharacterStat.NONE;
    }

    public void OnStartingSpeedButtonPressed() => OnStatPressed(eCharacterStat.STARTING_SPEED);

    public void OnAccelerationPressed() => OnStatPressed(eCharacterStat.ACCELERATION);

    public void OnBoostPressed() => OnStatPressed(eCharacterStat.BOOST);

    /// <summary>Places the cog, or takes it back from the stat that holds it.</summary>
    public void OnStatPressed(eCharacterStat stat)
    {
        Input.IgnoreSecondTap();
        // With the cog on BOOST, a press on BOOST takes it back, while a press on ACCELERATION
        // matches neither branch: the cog has to be taken back before it can go elsewhere. An
        // empty-handed press on a maxed-out row is ignored as well.
        if (IsCogPlaced && stat == _statCogWasPlaceIn)
        {
            TakeCogBack();
        }
        else if (!IsCogPlaced && !IsStatMaxedOut(stat))
        {
            PlaceCog(stat);
        }

        _startingSpeedButton.CancelButton();
        _accelerationButton.CancelButton();
        _boostButton.CancelButton();
    }

    public void OnCogMoveBegan(DraggableCog cog)
    {
        // Dragging a placed cog first takes it off its stat. That sends the cog home and restarts
        // the hint timer, so StopHint has to come afterwards.
        if (IsCogPlaced)
        {
            OnStatPressed(_statCogWasPlaceIn);
        }

        _cogUpgradePanel.ActivateCogWhitePulse(true);
        StopHint();
    }

    public void OnCogReleased(DraggableCog cog)
    {
        if (IsCogPlaced)
        {
            // A second finger has already placed the cog: put the drag handle back on its socket.
            cog.Transform.Position = _increasedStat!.Position;
            return;
        }

        _cogUpgradePanel.ActivateCogWhitePulse(false);
        // The pattern names the stat and rules out NONE in one step, so IsStatMaxedOut is asked
        // only about a real stat.
        if (GetDroppedOnStat() is var stat and not eCharacterStat.NONE && !IsStatMaxedOut(stat))
        {
            PlaceCog(stat);
        }
        else
        {
            SendCogHome();
        }
    }

    public void OnCogTapped(DraggableCog cog)
    {
        if (IsCogPlaced)
        {
            OnStatPressed(_statCogWasPlaceIn);
        }
    }

    /// <summary>Saves the track, the cog pieces won, the improved stat, and the cog wheel as empty.</summary>
    public void OnProceedPressed()
    {
        // The reward is added to the collected pieces, so a second press would count it twice. The
        // flag is cleared before anything is saved.
        if (!_isPlacing)
        {
            return;
        }

        (_isPlacing, _isConfirmed) = (false, true);
        _draggableCog.UnregisterTouchComponent();
        var status = ApplicationServices.Instance.GameStatusService;
        SaveManager.Instance.Save(
            MissionMap.GetFormattedSaveKey(_card.ID, MissionMap.RecentlyDefeatedTrackKey),
            (int)status.TrackType
        );
        _characterData.CogPiecesCollected += status.CurrentMissionReward;
        _characterData.CogWheelProgression = 0;
        _characterData.SaveAll();
        // The evolution is worked out again with the placed cog counted, and only a change is
        // marked as unseen.
        if (_initialEvolution != _characterData.GetCurrentCharacterEvolution())
        {
            SaveManager.Instance.Save(MissionMap.GetFormattedSaveKey(_card.ID, MissionMap.UnseenEvolutionKey), true);
        }

        Telemetry.Character_Upgraded(_card.ID.ToString(), _statCogWasPlaceIn.ToString());

        ShowCheckmark(false);
        ShowCog(false);
        _card.RefreshStatVisuals();
        _uiPanel.Hide(playSFX: false, triggerCallback: true);
    }

    private void PlaceCog(eCharacterStat stat)
    {
        // IncreaseStat raises the stat as well as returning its socket, so _isPlacing is tested
        // first: a late press must not change a stat after the checkmark. Without a socket nothing
        // is placed.
        if (!_isPlacing || _cogUpgradePanel.IncreaseStat(stat).OrNull() is not { } socket)
        {
            return;
        }

        CustomVOController.StopAllVoiceOvers();
        CustomVOController.PlayVoiceOverQueuedOnce(s_statVoiceOvers[stat]);
        CustomVOController.PlayVoiceOverQueuedOnce(s_statVoiceOvers[stat] + "_INFO");
        AudioManager.Instance.PlaySFX(_cogPlacedOnStatSFX);

        (_statCogWasPlaceIn, _increasedStat) = (stat, socket);
        _cogUpgradePanel.ActivateCogWhitePulse(false);
        ShowCog(false);
        // Only the cog's visual is hidden. The handle moves to the socket, where it can still be
        // tapped or dragged to take the cog back.
        _draggableCog.Transform.Position = socket.Position;
        ShowCheckmark(true);
        _arrowsAnchor.SceneObject.SetActive(false);
        StopHint();
        // TakeCogBack brings the arrows back but leaves this set.
        _hintDisabled = true;
        _ghostCogRenderer.SceneObject.SetActive(false);

        var burst = _placedCogParticleSystem.Transform;
        // Only X and Y follow the socket; the emitter keeps its own depth.
        burst.Position = socket.Position with { Z = burst.Position.Z };
        _placedCogParticleSystem.Play();
    }

    private void TakeCogBack()
    {
        // The stat stays set after the checkmark, so a late tap can still get here; this keeps it
        // from undoing a saved upgrade.
        if (!_isPlacing)
        {
            return;
        }

        // The panel needs to know which stat to lower, so this comes before the reset to NONE.
        _cogUpgradePanel.DecreaseStat(_statCogWasPlaceIn);
        _statCogWasPlaceIn = eCharacterStat.NONE;
        ShowCog(true);
        SendCogHome();
        ShowCheckmark(false);
        _arrowsAnchor.SceneObject.SetActive(true);
        _placedCogParticleSystem.StopEmitting();
    }

    private void SendCogHome()
    {
        _draggableCog.Transform.LocalPosition = Vector3.Zero;
        _hintTimer.Restart();
    }

    private void ShowCog(bool isShown) => _draggableCog.VisualContainer.SceneObject.SetActive(isShown);

    private void ShowCheckmark(bool isShown)
    {
        _proceedButton.SceneObject.SetActive(isShown);
        _tapPulseHint.Reset();
        _tapPulseHint.PlayHint(loop: isShown, isPulsing: true);
    }
}

using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// Lets a child move a train's cogs from one stat to another, one at a time. Every cog has an invisible handle over its
/// socket; a lifted handle shows the cog, which belongs to no stat until it is put down. The total never changes.
/// </summary>
public sealed class CharacterStatsEditablePanel : Component
{
    private const string HandlePath = "Prefabs/UI/DraggableCog";

    internal CogUpgradePanel _cogUpgradePanel = null!;
    internal TapPulseHint _tapPulseHint = null!;
    internal UIButton _startingSpeedButton = null!;
    internal UIButton _accelerationButton = null!;
    internal UIButton _boostButton = null!;
    internal UIButton _proceedButton = null!;

    /// <summary>The drop zones.</summary>
    internal BoxCollider _startingSpeedBoxCollider = null!;
    internal BoxCollider _accelerationBoxCollider = null!;
    internal BoxCollider _boostBoxCollider = null!;

    /// <summary>Shown while a cog is lifted, to invite a drop.</summary>
    internal Transform _arrowsAnchor = null!;

    /// <summary>Holds the handles; a lifted cog waits at its origin.</summary>
    internal Transform _draggableCogStartAnchor = null!;
    internal AudioClip? _cogPlacedOnStatSFX;
    internal EliteUIPanel _uiPanel = null!;
    internal ParticleEmitter _placedCogParticleSystem = null!;

    private readonly List<DraggableCogData> _draggableCogDatas = [];
    private readonly List<DraggableCogData> _searchCogDatas = [];
    private DraggableCogData? _currentlyUnplacedCog;

    /// <summary>Where the lifted cog came from.</summary>
    private eCharacterStat _liftedFrom;
    private eTrainIDs _trainId;
    private CharacterData _record = null!;
    private bool _isSaved;
    private Action<eTrainIDs>? _onProceedAction;

    /// <summary>Raised when the new places of the cogs have been saved.</summary>
    public event Action<eTrainIDs>? OnProceedAction
    {
        add => _onProceedAction = _onProceedAction - value + value;
        remove => _onProceedAction -= value;
    }

    /// <summary>The lifted cog, or null. While a cog is lifted, no other can be touched.</summary>
    public DraggableCogData? CurrentlyUnplacedCog
    {
        get => _currentlyUnplacedCog;
        private set
        {
            _currentlyUnplacedCog = value;
            foreach (var data in _draggableCogDatas)
            {
                data.Cog.SceneObject.SetActive(value is null || data == value);
            }
        }
    }

    public void Init(eTrainIDs trainId)
    {
        _trainId = trainId;
        _cogUpgradePanel.Initalize(trainId);
        _tapPulseHint.Init(2, 0.3f);
        _startingSpeedButton.ButtonFiredResponse += OnStartingSpeedButtonPressed;
        _accelerationButton.ButtonFiredResponse += OnAccelerationPressed;
        _boostButton.ButtonFiredResponse += OnBoostPressed;
        _proceedButton.ButtonFiredResponse += OnProceedPressed;

        _record = ApplicationServices.Instance.CharactersService.CharacterDatas.GetData(trainId)!;
        _record.LoadAll();
        var template = Resources.Require<DraggableCog>(HandlePath);
        foreach (var stat in Stats)
        {
            for (var i = Math.Min(_cogUpgradePanel.GetLevel(stat), _cogUpgradePanel.GetRow(stat).Count); i > 0; i--)
            {
                CreateHandle(template, stat);
            }

            RefreshDraggableCogPositions(stat);
        }

        ShowCheckmark(true);
        _uiPanel.OnCompleteCallback += OnPanelAnimationComplete;
    }

    protected override void OnApplicationFocus(bool hasFocus)
    {
        base.OnApplicationFocus(hasFocus);
        if (!hasFocus && _currentlyUnplacedCog is { } lifted)
        {
            SendHome(lifted);
            TouchManager.Instance.CancelAllTouches();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _onProceedAction = null;
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.BackButtonReleased -= OnProceedPressed;
        }

        if (_currentlyUnplacedCog is not null)
        {
            // The screen was closed during a drag. Reload the data, or it could be saved without the lifted cog.
            _record.LoadAll();
        }
    }

    public void ShowPanel() => _uiPanel.Show(playSFX: false, triggerCallback: true);

    public DraggableCogData? GetCogData(DraggableCog cog) => _draggableCogDatas.Find(data => data.Cog == cog);

    /// <summary>The returned list is reused by the next call.</summary>
    public List<DraggableCogData> GetCogDatas(eCharacterStat stat)
    {
        _searchCogDatas.Clear();
        _searchCogDatas.AddRange(_draggableCogDatas.Where(data => data.AssociatedStat == stat));
        return _searchCogDatas;
    }

    public DraggableCogData? GetLastCogData(eCharacterStat stat)
    {
        RefreshDraggableCogPositions(stat);
        return GetCogDatas(stat).LastOrDefault();
    }

    /// <summary>Returns the stat whose row is under the cog, or NONE.</summary>
    public eCharacterStat GetDroppedOnStat(DraggableCog cog) =>
        IsOver(cog, _startingSpeedBoxCollider) ? eCharacterStat.STARTING_SPEED
        : IsOver(cog, _accelerationBoxCollider) ? eCharacterStat.ACCELERATION
        : IsOver(cog, _boostBoxCollider) ? eCharacterStat.BOOST
        : eCharacterStat.NONE;

    public bool IsStatMaxedOut(eCharacterStat stat) => _cogUpgradePanel.IsStatMaxedOut(stat);

    private void CreateHandle(DraggableCog template, eCharacterStat stat)
    {
        var cog = SceneObject.Copy(template, _draggableCogStartAnchor);
        cog.Init();
        cog.OnCogMoveBegan += OnCogMoveBegan;
        cog.OnCogReleased += OnCogReleased;
        cog.OnCogTapped += OnCogTapped;
        cog.VisualContainer.SceneObject.SetActive(false);
        _draggableCogDatas.Add(new DraggableCogData(cog) { AssociatedStat = stat });
    }

    private void OnPanelAnimationComplete(bool isHidden, EliteUIPanel panel)
    {
        if (isHidden)
        {
            return;
        }

        CustomVOController.PlayVoiceOver("UPGRADE_STAT_HINT", timerDelay: CustomVOController.DEFAULT_VO_WAIT_TIME);
        FlowManager.Instance.ClearBackButtonAction();
        FlowManager.Instance.BackButtonReleased += OnProceedPressed;

        // The handles do not slide in with the card, so they are moved to its sockets only now.
        RefreshDraggableCogPositions();
    }

    private void OnCogMoveBegan(DraggableCog cog)
    {
        if (_currentlyUnplacedCog is null && GetCogData(cog) is { } data)
        {
            TryLift(data);
        }

        // Without a lifted cog there would be nothing to put into the pulsing sockets, and nothing to end the pulse.
        _cogUpgradePanel.ActivateCogWhitePulse(_currentlyUnplacedCog is not null);
    }

    private void OnCogTapped(DraggableCog cog)
    {
        Input.IgnoreSecondTap();
        if (_currentlyUnplacedCog is null && GetCogData(cog) is { } data && TryLift(data))
        {
            SendHome(data);
        }
    }

    private void OnCogReleased(DraggableCog cog)
    {
        if (_currentlyUnplacedCog is not { } lifted || lifted.Cog != cog)
        {
            // Another finger has already put the cog down; this one only moved the invisible handle off its socket.
            RefreshDraggableCogPositions();
            return;
        }

        _cogUpgradePanel.ActivateCogWhitePulse(false);
        if (!TryPlace(GetDroppedOnStat(cog)))
        {
            SendHome(lifted);
        }
    }

    private void OnStartingSpeedButtonPressed() => OnStatPressed(eCharacterStat.STARTING_SPEED);

    private void OnAccelerationPressed() => OnStatPressed(eCharacterStat.ACCELERATION);

    private void OnBoostPressed() => OnStatPressed(eCharacterStat.BOOST);

    private void OnStatPressed(eCharacterStat stat)
    {
        Input.IgnoreSecondTap();
        if (_currentlyUnplacedCog is not null)
        {
            TryPlace(stat);
        }
        else if (GetLastCogData(stat) is { } last && TryLift(last))
        {
            SendHome(last);
        }

        _startingSpeedButton.CancelButton();
        _accelerationButton.CancelButton();
        _boostButton.CancelButton();
    }

    private bool TryLift(DraggableCogData data)
    {
        // A stat that an account has raised above its sockets gives no cog away, which would otherwise be a new one.
        if (_isSaved || _cogUpgradePanel.DecreaseStat(data.AssociatedStat) == null)
        {
            return false;
        }

        (_liftedFrom, data.AssociatedStat) = (data.AssociatedStat, eCharacterStat.NONE);
        data.Cog.VisualContainer.SceneObject.SetActive(true);
        CurrentlyUnplacedCog = data;
        RefreshDraggableCogPositions(_liftedFrom);
        ShowCheckmark(false);
        _placedCogParticleSystem.StopEmitting();
        return true;
    }

    /// <summary>Puts the lifted cog on a stat, unless that is full.</summary>
    private bool TryPlace(eCharacterStat stat)
    {
        if (stat == eCharacterStat.NONE || IsStatMaxedOut(stat))
        {
            return false;
        }

        var data = _currentlyUnplacedCog!;
        CurrentlyUnplacedCog = null;
        AudioManager.Instance.PlaySFX(_cogPlacedOnStatSFX);
        var increasedStat = _cogUpgradePanel.IncreaseStat(stat);
        _cogUpgradePanel.ActivateCogWhitePulse(false);
        data.AssociatedStat = stat;
        data.Cog.VisualContainer.SceneObject.SetActive(false);
        ShowCheckmark(true);
        if (increasedStat != null)
        {
            MoveOnto(data.Cog.Transform, increasedStat);
            MoveOnto(_placedCogParticleSystem.Transform, increasedStat);
            _placedCogParticleSystem.Clear();
            _placedCogParticleSystem.Play();
        }

        return true;
    }

    private void OnProceedPressed()
    {
        // The back button also gets here while a cog is lifted. That cog goes back where it came from.
        if (_currentlyUnplacedCog is not null && !TryPlace(_liftedFrom))
        {
            CurrentlyUnplacedCog = null;
            _record.LoadAll();
        }

        // The collection's slider lies behind the checkmark.
        Input.IgnoreSecondTap();
        _isSaved = true;
        _record.SaveAll();
        ShowCheckmark(false);
        _uiPanel.Hide(0, playSFX: false, triggerCallback: true);

        FlowManager.Instance.ClearBackButtonAction();
        if (FlowManager.Instance.CurrentView is CardCollectionView collection)
        {
            FlowManager.Instance.BackButtonReleased += collection.OnBackButtonFired;
        }

        Destroy(SceneObject);

        // This comes last, because a handler may open the next screen, or throw.
        _onProceedAction?.Invoke(_trainId);
    }

    private void RefreshDraggableCogPositions()
    {
        foreach (var stat in Stats)
        {
            RefreshDraggableCogPositions(stat);
        }
    }

    /// <summary>Moves a stat's handles onto its first sockets, which are the ones that hold a cog.</summary>
    private void RefreshDraggableCogPositions(eCharacterStat stat)
    {
        var (handles, sockets) = (GetCogDatas(stat), _cogUpgradePanel.GetRow(stat));
        for (var i = 0; i < handles.Count && i < sockets.Count; i++)
        {
            MoveOnto(handles[i].Cog.Transform, sockets[i].StatCog.Transform);
        }
    }

    /// <summary>Shows either the checkmark, when all cogs are placed, or the arrows, while a cog is lifted.</summary>
    private void ShowCheckmark(bool isShown)
    {
        _proceedButton.SceneObject.SetActive(isShown);
        _arrowsAnchor.SceneObject.SetActive(!isShown);
        _tapPulseHint.Reset();
        if (isShown)
        {
            _tapPulseHint.PlayHint(loop: true, isPulsing: true);
        }
    }

    private static void SendHome(DraggableCogData data) => data.Cog.Transform.LocalPosition = Vector3.Zero;

    /// <summary>Moves a part to a socket, but keeps its z, which is in front of the card.</summary>
    private static void MoveOnto(Transform part, Transform socket) =>
        part.Position = socket.Position with { Z = part.Position.Z };

    private static bool IsOver(DraggableCog cog, BoxCollider zone) =>
        zone.Bounds.Contains(cog.Transform.Position with { Z = zone.Bounds.Center.Z });

    public sealed class DraggableCogData(DraggableCog cog)
    {
        public DraggableCog Cog { get; } = cog;

        /// <summary>NONE while the cog is lifted.</summary>
        public eCharacterStat AssociatedStat { get; set; }
    }
}

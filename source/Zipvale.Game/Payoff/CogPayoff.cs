using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;
using static Zipvale.Game.TelemetryCustomUserPropertiesHandler;

namespace Zipvale.Game;

/// <summary>
/// Shows what a win is worth: the train becomes its card, the pieces fly into the wheel, and a full wheel melts into a
/// cog. It saves no progress: the race has already done so, except for a full wheel, which the upgrade saves.
/// </summary>
public partial class CogPayoff : Component
{
    public const string PieceTemplatePath = "Prefabs/CharacterCard/1-4Cog";
    public const string FusedCogTemplatePath = "Prefabs/CharacterCard/StatCog";

    public static readonly Vector3 FUSED_COG_LOCALSCALE = new(1.1f, 1, 1.1f);

    internal ParticleEmitter _trainToCardTransitionParticleSystem = null!;

    /// <summary>Where the flying pieces start.</summary>
    internal Transform _cardStartAnchor = null!;
    internal Transform _cardAboveScreenAnchor = null!;
    internal Transform _cardShowDestinationAnchor = null!;
    internal Transform _cardCenterAnchor = null!;
    internal Transform _cogWheelOutOfCardAnchor = null!;
    internal Transform _fullCogEndAnchor = null!;
    internal Transform _cogPieceInFrontOfCogWheelAnchor = null!;
    internal AudioClip? _cogCompletedSFX;

    private readonly List<Renderer> _cogPieces = [];
    private readonly List<Material> _materialCopies = [];
    private readonly Timer _fullCogDelayTimer = new(0) { IsHandlingPauseManager = true };
    private readonly Timer _waitForVOFinishTimer = new(1);
    private CharacterCard _characterCard = null!;
    private PayoffTrainCamera _payoffTrainCamera = null!;
    private Renderer _fusedCog = null!;
    private bool _isCogFull;
    private int _rewardedCogs;

    /// <summary>Pieces on the wheel before this reward.</summary>
    private int _cogProgression;
    private Material _cogPiecesSharedMaterialCopy = null!;
    private Material _cogWheelBackgroundMaterialOriginal = null!;
    private Material _cogWheelBackgroundMaterialCopy = null!;
    private Action<bool>? _onCogPayoffDone;
    private bool _vosFinished;

    static CogPayoff() => Application.WorldEmptied += static () => WasCogProgressionSavedOnRaceWon = false;

    /// <summary>Set by the race when the train's progress already holds this reward; cleared by <see cref="Init"/>.</summary>
    public static bool WasCogProgressionSavedOnRaceWon { get; set; }

    private GearProgression Wheel => _characterCard.GearProgression!;

    /// <summary>Returns a new card, which is set up before it takes on the size and angle of its holder.</summary>
    public static CharacterCard LoadCard(eTrainIDs id, Transform holder)
    {
        var card = SceneObject.Copy(Resources.Require<CharacterCard>(GameConstants.CHARACTER_CARD_PREFAB_PATH));
        card.Initalize(id);
        card.Transform.SetParent(holder, keepWorldPlacement: false);
        return card;
    }

    public CharacterCard LoadCard(eTrainIDs id) => LoadCard(id, Transform);

    /// <param name="onPayoffDone">Called at the end, with true if a cog is complete and can be placed.</param>
    /// <param name="forceUpgrade">For developers: rewards all pieces that are missing from the cog.</param>
    public void Init(
        CharacterCard card,
        eTrainIDs cardId,
        Action<bool> onPayoffDone,
        PayoffTrainCamera payoffTrainCamera,
        bool forceUpgrade
    )
    {
        (_onCogPayoffDone, _characterCard, _payoffTrainCamera) = (onPayoffDone, card, payoffTrainCamera);
        _vosFinished = false;
        payoffTrainCamera.OnSceneSwitch();
        CountReward(cardId, forceUpgrade);

        Telemetry.Race_Completed_CogEarned(nameof(eGameModes.SINGLE_PLAYER), cardId.ToString());
        if (_isCogFull)
        {
            IncrementProperty(eCustomUserProperties.TOTAL_COGS_WON, 1);
            Telemetry.CogWheel_Completed(cardId.ToString());
        }

        CreatePieces();
        QueueVoiceOvers();
    }

    protected override void Update()
    {
        _fullCogDelayTimer.Update();
        _waitForVOFinishTimer.Update();
    }

    public void Cleanup()
    {
        _payoffSequence?.Kill();
        // The camera outlives the screen: it must not stay tilted.
        _cameraShakeTweener?.Kill(complete: _cameraShakeTweener.Target != null);
        _materialCopies.DestroyAll();
        _cogPieces.Clear();
        _fullCogDelayTimer.Stop();
        _waitForVOFinishTimer.Stop();
        _fullCogDelayTimer.OnDone = _waitForVOFinishTimer.OnDone = null;
        _trainToCardTransitionParticleSystem.OrNull()?.Clear();
        _onCogPayoffDone = null;
    }

    private void CountReward(eTrainIDs train, bool forceUpgrade)
    {
        var services = ApplicationServices.Instance;
        _cogProgression = services.CharactersService.CharacterDatas.GetData(train)!.CogWheelProgression;
        if (forceUpgrade)
        {
            services.GameStatusService.CurrentMissionReward = GearProgression.MAX_COG_PIECES - _cogProgression;
        }

        _rewardedCogs = services.GameStatusService.CurrentMissionReward;
        if (WasCogProgressionSavedOnRaceWon)
        {
            WasCogProgressionSavedOnRaceWon = false;
            _cogProgression -= _rewardedCogs;
            for (var i = 0; i < _rewardedCogs; i++)
            {
                Wheel.GetCogPiece(_cogProgression + i).SceneObject.SetActive(false);
            }
        }

        _isCogFull = _cogProgression + _rewardedCogs >= GearProgression.MAX_COG_PIECES;
    }

    /// <summary>All pieces share one material with the fused cog, so that they flash together.</summary>
    private void CreatePieces()
    {
        _fusedCog = SceneObject.Copy(Resources.Require<MeshRenderer>(FusedCogTemplatePath), Wheel.CogPiecesContainer);
        _fusedCog.Transform.LocalScale = FUSED_COG_LOCALSCALE;
        _fusedCog.SceneObject.SetActive(false);
        _cogPiecesSharedMaterialCopy = _materialCopies.AddCopyFor(_fusedCog);
        _cogWheelBackgroundMaterialOriginal = Wheel.CogWheelBackground.SharedMaterial!;
        _cogWheelBackgroundMaterialCopy = _materialCopies.AddCopyFor(Wheel.CogWheelBackground);

        for (var i = 0; i < _rewardedCogs; i++)
        {
            var piece = SceneObject.Copy(Resources.Require<MeshRenderer>(PieceTemplatePath), Transform);
            piece.Transform.Position = _cardStartAnchor.Position;
            piece.SharedMaterial = _cogPiecesSharedMaterialCopy;
            // Each place of the wheel has its own mesh, whose picture is lit and shaded for the place's angle.
            piece.GetComponent<MeshFilter>()!.SharedMesh = Wheel
                .GetCogPiece(_cogProgression + i)
                .GetComponent<MeshFilter>()!
                .SharedMesh;
            _cogPieces.Add(piece);
        }

        for (var i = 0; i < _cogProgression + _rewardedCogs; i++)
        {
            Wheel.GetCogPiece(i).SharedMaterial = _cogPiecesSharedMaterialCopy;
        }
    }

    private void QueueVoiceOvers()
    {
        CustomVOController.StopAllVoiceOvers();
        CustomVOController.PlayVoiceOverQueuedOnce("FTUX_PAYOFF_COG_1");
        CustomVOController.PlayVoiceOverQueuedOnce(
            _rewardedCogs switch
            {
                1 => "FTUX_PAYOFF_COG_2_1",
                2 => "FTUX_PAYOFF_COG_2_2",
                _ => "FTUX_PAYOFF_COG_2_3",
            }
        );
        if (!_isCogFull)
        {
            CustomVOController.PlayVoiceOverQueuedOnce("FTUX_PAYOFF_COG_3", _ => _vosFinished = true);
            return;
        }

        _fullCogDelayTimer.OnDone = () =>
        {
            CustomVOController.PlayVoiceOverQueuedOnce("PAYOFF_COGWHEEL_1");
            CustomVOController.PlayVoiceOverQueuedOnce("PAYOFF_COGWHEEL_2");
            CustomVOController.PlayVoiceOverQueuedOnce("PAYOFF_COGWHEEL_3", _ => _vosFinished = true);
        };
        _fullCogDelayTimer.Start(_rewardedCogs + 1);
    }

    private void WaitForVoiceOvers()
    {
        _waitForVOFinishTimer.OnDone = () =>
        {
            // After StopAllVoiceOvers, a voice-over never reports its end.
            if (_vosFinished || !AudioManager.Instance.IsVOEnabled || !CustomVOController.IsPlaying)
            {
                _onCogPayoffDone?.Invoke(false);
            }
            else
            {
                _waitForVOFinishTimer.Start();
            }
        };
        _waitForVOFinishTimer.Start();
    }
}

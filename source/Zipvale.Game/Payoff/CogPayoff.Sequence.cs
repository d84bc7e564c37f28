using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The show, step by step. A callback that is appended runs before the tweens that follow it.</summary>
public partial class CogPayoff
{
    public const float START_SEQUENCE_DELAY = 0.5f;
    public const float TRAIN_SCALE_DOWN_DURATION = 0.5f;
    public const float SMOKE_DURATION_BEFORE_MOVE_CARD = 0.75f;
    public const float MOVE_CARD_SHOW_ANCHOR_DURATION = 1;
    public const float MOVE_COG_WHEEL_OUT_OF_CARD_DURATION = 1;
    public const float SFX_DELAY_TIME = 0.5f;

    public static readonly Vector3 ROTATION_Z_360 = new(0, 0, 360);

    private const float PieceInterval = 1;
    private const float PieceFlightDuration = 0.75f;
    private const float PieceSwellDuration = 0.3f;
    private const float PieceLockDuration = 0.5f;
    private const float StepDuration = 1;

    private Sequence? _payoffSequence;
    private Tween? _cameraShakeTweener;

    public void StartPayoffSequence()
    {
        var sequence = _payoffSequence = new Sequence(this);
        AppendTrainIntoCard(sequence);
        AppendWheelOut(sequence);
        var firstPiece = sequence.Duration;
        for (var i = 0; i < _cogPieces.Count; i++)
        {
            InsertPiece(sequence, firstPiece + i * PieceInterval, i);
        }

        AppendFlash(sequence);
        AppendWheelBack(sequence);
        if (_isCogFull)
        {
            AppendCogHandOver(sequence);
        }
        else
        {
            AppendCardMove(sequence, _cardCenterAnchor, Ease.OutBack, Ease.OutBack).OnComplete(WaitForVoiceOvers);
        }
    }

    private void AppendTrainIntoCard(Sequence sequence)
    {
        var (card, anchor) = (_characterCard.Transform, _cardShowDestinationAnchor);
        var body = _payoffTrainCamera.TrainVisual!.TrainVisualAnchorsDictionary[
            TrainVisual.eTrainVisualAnchors.BODY_ANIMATION_ANCHOR
        ]!;
        sequence
            .AppendInterval(START_SEQUENCE_DELAY)
            .AppendCallback(() => _trainToCardTransitionParticleSystem.Play())
            .Append(body.ScaleTo(0, TRAIN_SCALE_DOWN_DURATION).SetEase(Ease.OutQuart).OnComplete(RemoveCamera))
            .InsertCallback(SMOKE_DURATION_BEFORE_MOVE_CARD, () => card.Position = anchor.Position)
            .Append(card.TurnTo(anchor.Rotation, MOVE_CARD_SHOW_ANCHOR_DURATION).SetEase(Ease.InExpo))
            .Join(card.ScaleTo(anchor.LocalScale, MOVE_CARD_SHOW_ANCHOR_DURATION).SetEase(Ease.OutBack));

        void RemoveCamera()
        {
            _payoffTrainCamera.SceneObject.SetActive(false);
            Destroy(_payoffTrainCamera.SceneObject);
        }
    }

    private void AppendWheelOut(Sequence sequence)
    {
        const float Seconds = MOVE_COG_WHEEL_OUT_OF_CARD_DURATION;

        var (wheel, anchor) = (Wheel.CogWheelContainer, _cogWheelOutOfCardAnchor);
        sequence
            .AppendCallback(static () => PlaySound("ZVL2_CogGet_Update_Spin_in", SFX_DELAY_TIME))
            .Append(wheel.MoveTo(anchor.Position, Seconds).SetEase(Ease.InCirc))
            .Join(wheel.TurnBy(ROTATION_Z_360, Seconds, Space.World).SetEase(Ease.InCirc))
            .Join(wheel.ScaleTo(anchor.LocalScale, Seconds).SetEase(Ease.InCirc));
    }

    /// <summary>A piece flies in front of the wheel, swells, and locks into its place.</summary>
    private void InsertPiece(Sequence sequence, float start, int index)
    {
        var piece = _cogPieces[index].Transform;
        var place = Wheel.GetCogPiece(_cogProgression + index).Transform;
        var swell = start + PieceFlightDuration;
        var drop = swell + PieceSwellDuration;
        piece.SetParent(_cogPieceInFrontOfCogWheelAnchor);
        sequence
            .InsertCallback(start, static () => PlaySound("ZVL2_CogGet_Update_Whosh"))
            .Insert(start, piece.MoveLocalTo(Vector3.Zero, PieceFlightDuration).SetEase(Ease.OutBack))
            .Join(piece.TurnLocalTo(Quaternion.Identity, PieceFlightDuration).SetEase(Ease.OutBack))
            .Join(piece.ScaleTo(1, PieceFlightDuration).SetEase(Ease.OutBack))
            .Insert(swell, piece.ScaleTo(1.1f, PieceSwellDuration).SetEase(Ease.InOutBack).OnComplete(JoinWheel))
            .Insert(drop, piece.MoveLocalTo(Vector3.Zero, PieceLockDuration).SetEase(Ease.InExpo).OnComplete(Lock))
            .Join(piece.TurnLocalTo(place.LocalRotation, PieceLockDuration).SetEase(Ease.InExpo))
            .Join(piece.ScaleTo(place.LocalScale, PieceLockDuration).SetEase(Ease.InExpo));

        void JoinWheel()
        {
            piece.SetParent(Wheel.CogPiecesContainer);
            _cogPieces[index].SortingAxis = _characterCard.Transform;
        }

        void Lock()
        {
            ShakeCamera();
            PlaySound("ZVL2_CogGet_Update_CogLockIn");
        }
    }

    private void AppendFlash(Sequence sequence)
    {
        sequence
            .AppendCallback(PlayFlashSounds)
            .Append(Flash(_cogPiecesSharedMaterialCopy).OnLoop(FuseFullWheel))
            .Join(
                Flash(_cogWheelBackgroundMaterialCopy)
                    .OnComplete(() => Wheel.CogWheelBackground.SharedMaterial = _cogWheelBackgroundMaterialOriginal)
            );

        static Tween Flash(Material material) =>
            Tweens
                .Float(
                    0,
                    1,
                    StepDuration,
                    ratio => material.SetFloat(GameConstants.ShaderRelated.CARD_COLOR_OVERRIDE_RATIO_PROPERTY, ratio)
                )
                .SetEase(Ease.InExpo)
                .SetLoops(2, LoopKind.BackAndForth);
    }

    private void PlayFlashSounds()
    {
        if (_isCogFull && _cogCompletedSFX != null)
        {
            AudioManager.Instance.PauseMusic();
            AudioManager.Instance.PlaySFX(_cogCompletedSFX);
            DelayCall.BySeconds(_cogCompletedSFX.Length, static () => AudioManager.Instance.PlayMusic());
        }

        PlaySound("ZVL2_PO_CogShine", SFX_DELAY_TIME);
    }

    private void FuseFullWheel()
    {
        if (_isCogFull)
        {
            _cogPieces.ForEach(static piece => piece.SceneObject.SetActive(false));
            Wheel.SetCogPiecesEnabled(false);
            _fusedCog.SceneObject.SetActive(true);
        }
    }

    private void AppendWheelBack(Sequence sequence)
    {
        var wheel = Wheel.CogWheelContainer;
        if (_isCogFull)
        {
            // The fused cog stays in place while the wheel returns to the card.
            sequence.AppendCallback(() => _fusedCog.Transform.SetParent(Transform));
        }

        sequence
            .AppendCallback(static () => PlaySound("ZVL2_CogGet_Update_Spin_Out", SFX_DELAY_TIME))
            .Append(wheel.MoveLocalTo(Vector3.Zero, StepDuration).SetEase(Ease.InExpo).OnComplete(ShakeCamera))
            .Join(wheel.TurnBy(ROTATION_Z_360, StepDuration, Space.World).SetEase(Ease.InExpo))
            .Join(wheel.ScaleTo(1, StepDuration).SetEase(Ease.InExpo));
    }

    /// <summary>The card leaves upwards, and the cog rolls to where the child will pick it up.</summary>
    private void AppendCogHandOver(Sequence sequence)
    {
        var cog = _fusedCog.Transform;
        AppendCardMove(sequence.AppendInterval(0.5f), _cardAboveScreenAnchor, Ease.Linear, Ease.OutExpo)
            .Append(cog.MoveTo(_fullCogEndAnchor.Position, StepDuration).SetEase(Ease.OutBack))
            .Join(cog.TurnBy(ROTATION_Z_360, StepDuration, Space.World).SetEase(Ease.OutBack))
            .Join(cog.ScaleTo(_fullCogEndAnchor.LocalScale, StepDuration).SetEase(Ease.OutBack))
            .OnComplete(() =>
            {
                _fusedCog.SceneObject.SetActive(false);
                _onCogPayoffDone?.Invoke(true);
            });
    }

    private Sequence AppendCardMove(Sequence sequence, Transform anchor, Ease ease, Ease turnEase)
    {
        var card = _characterCard.Transform;
        return sequence
            .Append(card.MoveTo(anchor.Position, StepDuration).SetEase(ease))
            .Join(card.TurnTo(anchor.Rotation, StepDuration).SetEase(turnEase))
            .Join(card.ScaleTo(anchor.LocalScale, StepDuration).SetEase(ease));
    }

    private void ShakeCamera()
    {
        _cameraShakeTweener?.Complete();
        var camera = CameraManager.Instance.GUICamera!.Transform;
        var angles = camera.EulerAngles;
        _cameraShakeTweener = camera.ShakeRotation(0.5f, Vector3.One).OnComplete(() => camera.EulerAngles = angles);
    }

    private static void PlaySound(string name, float delay = 0) => AudioManager.Instance.PlaySFX(name, delay: delay);
}

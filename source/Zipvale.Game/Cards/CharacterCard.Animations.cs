using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameConstants.ShaderRelated;

namespace Zipvale.Game;

/// <summary>
/// The card's animations: flash, shake, hover and flip. Starting one cancels a running one of the same kind, whose
/// callback is then never called, and begins where that one began.
/// </summary>
public partial class CharacterCard
{
    public const float CARD_FLIP_DELAY = 0.5f;
    public const float CARD_ZOOM_SCALE_IPAD = 1.35f;
    public const float CARD_ZOOM_SCALE_IPHONE = 1.35f;
    public const float CARD_ZOOM_DURATION = 0.35f;
    public const float CARD_FLIP_SPEED = 0.8f;
    public const float CARD_STAMP_DOWN_DURATION = 0.01f;
    public const float CARD_FLIP_Z_ADJUST = 200;

    private static readonly Vector3 s_halfTurn = new(0, 180, 0);

    // Stored, because the copy of a shifted card is shifted, and that of a white card is white.
    [Stored]
    private float _flipXAdjustment;

    [Stored]
    private float _whiteFlashRatio;
    private Tween? _whiteFlashTweener;
    private Tween? _shakeTweener;
    private Tween? _hoverSequence;
    private Tween? _flipSequence;
    private Action? _onWhiteFlashComplete;

    /// <summary>Raised when the card is completely white. A handler is registered at most once.</summary>
    public event Action? OnWhiteFlashComplete
    {
        add => _onWhiteFlashComplete = _onWhiteFlashComplete - value + value;
        remove => _onWhiteFlashComplete -= value;
    }

    /// <summary>Fades the card to white, or back, starting at its current whiteness.</summary>
    public void StartWhiteFlash(bool fadeToWhite, float duration)
    {
        _whiteFlashTweener?.Kill();
        _whiteFlashTweener = Tweens.Float(() => _whiteFlashRatio, SetWhiteFlash, fadeToWhite ? 1 : 0, duration, this);
        if (fadeToWhite)
        {
            _whiteFlashTweener.OnComplete(() => _onWhiteFlashComplete?.Invoke());
        }
    }

    public void DoShake(float duration, Action? onComplete)
    {
        Cancel(_shakeTweener);
        _shakeTweener = Transform
            .ShakeRotation(duration, new Vector3(20), vibrato: 15, randomness: 10)
            .OnComplete(() => onComplete?.Invoke());
    }

    /// <summary>Sways left, twice as far right, and back. A cycle takes four thirds of the duration.</summary>
    public void DoHover(float horizontal, float angle, float duration, int cycles)
    {
        Cancel(_hoverSequence);
        var (home, upright) = (Transform.Position, Transform.EulerAngles);
        var hover = new Sequence(this);
        Sway(1, duration / 3);
        Sway(-2, duration * 2 / 3);
        Sway(0, duration / 3);
        _hoverSequence = hover.SetLoops(cycles);

        void Sway(float left, float seconds)
        {
            var tilt = Rotations.FromEuler(upright + new Vector3(0, 0, angle * left));
            hover
                .Append(Transform.MoveTo(home - new Vector3(horizontal * left, 0, 0), seconds).SetEase(Ease.Linear))
                .Join(Transform.TurnTo(tilt, seconds).SetEase(Ease.Linear));
        }
    }

    public void ShowCardBack() => Transform.LocalEulerAngles += s_halfTurn;

    /// <summary>
    /// Shifts the card by twice the adjustment: right, or left if it lies face down, because the flip moves it back.
    /// </summary>
    public void AdjustFlippedCard(float adjustmentX, bool isFace)
    {
        _flipXAdjustment = adjustmentX;
        Transform.LocalPosition += new Vector3((isFace ? 2 : -2) * adjustmentX, 0, 0);
    }

    /// <summary>Lifts a face-down card, turns it over, stamps it down and saves that it has been turned.</summary>
    /// <param name="zoomPosition">The offset from where the card lands to where it is turned over.</param>
    public void FlipStart(Vector3 zoomPosition, Action? onFlipEnded, CardCollectionView? cardCollectionView = null)
    {
        var lift = new Vector3(0, 0, -CARD_FLIP_Z_ADJUST);
        if (!Cancel(_flipSequence))
        {
            // A card that is turning over is lifted already.
            Transform.LocalPosition += lift;
        }

        var landing = Transform.LocalPosition + new Vector3(2 * _flipXAdjustment, 0, 0);
        var scale = Transform.LocalScale;
        var zoom =
            GenericFunctions.DeviceType == GameEnums.eDeviceType.IPAD ? CARD_ZOOM_SCALE_IPAD : CARD_ZOOM_SCALE_IPHONE;
        _flipSequence = new Sequence(this)
            .AppendInterval(CARD_FLIP_DELAY)
            .Append(Transform.ScaleTo(scale * new Vector3(zoom, zoom, 1), CARD_ZOOM_DURATION).OnStart(Introduce))
            .Join(Transform.MoveLocalTo(landing + zoomPosition with { Z = 0 }, CARD_ZOOM_DURATION))
            .Append(Transform.TurnLocalTo(Transform.LocalEulerAngles + s_halfTurn, CARD_FLIP_SPEED))
            .Append(Transform.ScaleTo(scale, CARD_STAMP_DOWN_DURATION))
            .Join(Transform.MoveLocalTo(landing, CARD_STAMP_DOWN_DURATION))
            .SetEase(Ease.OutQuad)
            .OnComplete(() =>
            {
                SaveManager.Instance.Save(
                    TRAIN_IDS_TO_CHARACTER_NAME[ID] + SavingManagerRelated.CARD_HAS_FLIPPED,
                    true
                );
                Transform.LocalPosition -= lift;
                cardCollectionView.OrNull()?.TriggerCameraShake();
                onFlipEnded?.Invoke();
            });
    }

    /// <summary>Ends an animation where it began. Returns whether it was running.</summary>
    private static bool Cancel(Tween? animation)
    {
        if (animation is not { IsAlive: true })
        {
            return false;
        }

        animation.Rewind();
        animation.Kill();
        return true;
    }

    private void Introduce()
    {
        CustomVOController.StopAllVoiceOvers();
        if (VOUtilities.TRAIN_IDS_TO_VO_NAME.TryGetValue(ID, out var name))
        {
            CustomVOController.PlayVoiceOverQueuedOnce(name);
        }

        AudioManager.Instance.PlaySFX("ZVL2_CC_CardFlip");
    }

    private void SetWhiteFlash(float ratio)
    {
        _whiteFlashRatio = ratio;
        Override(_cachedMaterials, Color.White, ratio);
        Override(_cachedEvolutionMaterials, Color.White, ratio);
        _cachedTransparentMaterials.ForEach(material => material.SetFloat(CARD_TRANSPARENT_ALPHA_PROPERTY, 1 - ratio));
        _gearProgression.OrNull()?.SetOverrideColor(Color.White, ratio);
        // This also fades the shadow of the name on the card's back, which shares the material.
        _characterNameTextMeshShadow.SharedMaterial!.Color = _characterNameTextMeshShadow.Color.WithAlpha(1 - ratio);
    }
}

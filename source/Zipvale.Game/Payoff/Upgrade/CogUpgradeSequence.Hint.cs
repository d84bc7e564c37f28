/*
 * Shows in a loop how to place the cog. _hintTimer calls PlayCogHint, which grows the hand; after
 * a wait CarryGhost moves it to the socket, and after another DropGhost lets go and shrinks it,
 * then resets all and restarts the timer. InitHint must run first, because the reset relies on the
 * placements it stores. The steps share one wait timer and one scale tween, so PlayCogHint stops
 * any earlier run before it begins.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants.ShaderRelated;

namespace Zipvale.Game;

/// <summary>The hand that carries a see-through cog to the first open socket, until the child has placed the cog once.</summary>
public partial class CogUpgradeSequence
{
    public const float HINT_TIMER_DURATION = 8;
    public const float HINT_MOVE_DURATION = 1;
    public const float HINT_SCALE_DURATION = 1;
    public const float HINT_WAIT_DURATION = 1;

    private const float HintVoiceOverRest = 15;

    internal Transform _hint = null!;

    /// <summary>A child of the hint.</summary>
    internal Renderer _ghostCogRenderer = null!;

    private readonly Timer _hintTimer = new(HINT_TIMER_DURATION) { IsHandlingPauseManager = true };
    private readonly Timer _hintWaitTimer = new(HINT_WAIT_DURATION) { IsHandlingPauseManager = true };
    private Tween? _hintMoveTweener;
    private Tween? _hintScaleTweener;
    private Vector3 _emptyStatPos;
    private Vector3 _hintInitialOffset;
    private Vector3 _hintInitialScale;
    private Vector3 _ghostCogOffset;
    private Vector3 _ghostCogScale;
    private bool _hintDisabled;
    private Material _ghostCogMaterial = null!;
    private Color _ghostCogColor;

    private void InitHint()
    {
        _hintTimer.OnDone = PlayCogHint;
        (_hintInitialOffset, _hintInitialScale) = (_hint.LocalPosition, _hint.LocalScale);
        (_ghostCogOffset, _ghostCogScale) = (
            _ghostCogRenderer.Transform.LocalPosition,
            _ghostCogRenderer.Transform.LocalScale
        );
        _hint.SceneObject.SetActive(false);
        // A copy of its own lets the ghost fade without changing other users of the material.
        _ghostCogMaterial = _materialCopies.AddCopyFor(_ghostCogRenderer);
        _ghostCogColor = _ghostCogMaterial.GetColor(TINT_COLOR_PROPERTY);
    }

    private void PlayCogHint()
    {
        // Returning without a restart of _hintTimer ends the loop.
        if (_hintDisabled)
        {
            return;
        }

        CustomVOController.PlayVoiceOver("UPGRADE_STAT_HINT", timerDelay: HintVoiceOverRest);
        var socket = _cogUpgradePanel.GetFirstOpenSocketPosition();
        // NaN in X means that no socket is open, so there is no target to move to.
        if (float.IsNaN(socket.X))
        {
            return;
        }

        StopHint();
        (_hint.LocalPosition, _hint.LocalScale) = (_hintInitialOffset, _hintInitialScale);
        _hint.SceneObject.SetActive(true);
        // The ghost cog, not the hand, must land on the socket.
        _emptyStatPos = (socket + _hint.Position - _ghostCogRenderer.Transform.Position) with
        {
            Z = _hint.Position.Z,
        };
        // Shrinks the hand only after the target is known, because the ghost's distance from the
        // hand shrinks with it. With the hand at x = 0, the ghost at 2 and the socket at 10, the
        // hand goes to 8, which brings the ghost to 10.
        _hint.LocalScale = Vector3.Zero;
        _hintScaleTweener = _hint
            .ScaleTo(_hintInitialScale, HINT_SCALE_DURATION)
            .SetEase(Ease.OutBounce)
            .OnComplete(() =>
            {
                SetGhostAlpha(1);
                AfterHintWait(CarryGhost);
            });
    }

    private void CarryGhost() =>
        _hintMoveTweener = _hint
            .MoveTo(_emptyStatPos, HINT_MOVE_DURATION)
            .SetEase(Ease.InOutQuad)
            .OnComplete(() => AfterHintWait(DropGhost));

    private void DropGhost()
    {
        // Frees the ghost from the hand, so that it stays on the socket at full size while the
        // hand shrinks.
        _ghostCogRenderer.Transform.SetParent(_hint.Parent);
        // The hand's scale also drives the fade: at a scale of 0.5 the ghost has an alpha of 0.5.
        _hintScaleTweener = _hint
            .ScaleTo(0, HINT_SCALE_DURATION)
            .SetEase(Ease.OutCubic)
            .OnUpdate(() => SetGhostAlpha(_hint.LocalScale.X))
            .OnComplete(() =>
            {
                StopHint();
                // Must follow StopHint, which stops this timer too.
                _hintTimer.Restart();
            });
    }

    /// <summary>Stops the hint, and returns the ghost cog to the hand, in case the hint was interrupted.</summary>
    private void StopHint()
    {
        _hint.SceneObject.SetActive(false);
        _hintTimer.Stop();
        _hintWaitTimer.Stop();
        KillHintTweens();
        SetGhostAlpha(0);
        var ghost = _ghostCogRenderer.Transform;
        ghost.SetParent(_hint, keepWorldPlacement: false);
        (ghost.LocalPosition, ghost.LocalScale) = (_ghostCogOffset, _ghostCogScale);
    }

    private void KillHintTweens()
    {
        _hintMoveTweener?.Kill();
        _hintScaleTweener?.Kill();
    }

    /// <summary>
    /// The timer holds a single step, so a new wait replaces the step of the one before.
    /// </summary>
    private void AfterHintWait(Action step)
    {
        _hintWaitTimer.OnDone = step;
        _hintWaitTimer.Start();
    }

    private void SetGhostAlpha(float alpha) =>
        _ghostCogMaterial.SetColor(TINT_COLOR_PROPERTY, _ghostCogColor.WithAlpha(alpha));
}

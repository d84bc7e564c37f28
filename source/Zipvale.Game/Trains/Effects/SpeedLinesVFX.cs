/*
 * Fades a group of trails in and out through one shared copy of their material, using two opposite
 * tweens that are built once in Init and replayed. StartVFX and StopVFX each rewind one tween and
 * restart the other, so the two do not fight over the alpha. When the fade-out completes,
 * OnTrailFaded hides the trails and gives them back their own colours. If there are no trails,
 * Init builds nothing, and the null checks and empty lists leave the other methods with nothing to
 * fade.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Streaks that stream from the end of a train while it surges ahead. A boost may give them its own colours.</summary>
public class SpeedLinesVFX : TrainVFX
{
    private const float DEFAULT_FADE_DURATION = 0.5f;

    internal List<Trail> _trailRenderers = [];

    private readonly List<SpeedLineData> _speedLineDatas = [];
    private float _defaultAlpha;
    private Material? _trailRenderersSharedMaterialCopy;
    private Tween? _fadeInTweener;
    private Tween? _fadeOutTweener;

    public override TrainVFXController.eTrainVFX Type => TrainVFXController.eTrainVFX.SPEED_LINES;

    public override void Init(TrainVisual trainVisual, TrainController? trainController)
    {
        base.Init(trainVisual, trainController);
        // A second call would copy the copy and add every trail to the list again.
        if (_trailRenderers.Count == 0 || _trailRenderersSharedMaterialCopy != null)
        {
            return;
        }

        var material = _trailRenderersSharedMaterialCopy = _trailRenderers.ShareMaterialCopy();
        _defaultAlpha = material.GetTintAlpha();
        // Each entry records its trail's gradient as it is created, so this must happen before a
        // boost swaps the colours.
        _speedLineDatas.AddRange(_trailRenderers.Select(static trail => new SpeedLineData(trail)));
        _trailRenderers.Show(false);
        _fadeInTweener = material.FadeTint(0, _defaultAlpha, DEFAULT_FADE_DURATION);
        _fadeOutTweener = material.FadeTint(_defaultAlpha, 0, DEFAULT_FADE_DURATION).OnComplete(OnTrailFaded);
    }

    public override void InitPosition()
    {
        // Picks the last wagon, such as the third of three. If there are no wagons, or the last
        // has no visual, the lines hang on the engine's body.
        if (_trainController != null && _trainController.Wagons is [.., var last] && last.TrainVisual is { } wagon)
        {
            Transform.SetParent(BodyOf(wagon), keepWorldPlacement: false);
        }
        else if (_trainVisual != null)
        {
            Transform.SetParent(BodyOf(_trainVisual));
        }
    }

    /// <summary>Shows the lines until they are stopped. The duration is ignored.</summary>
    public override void StartVFX(float duration)
    {
        base.StartVFX(duration);
        _trailRenderers.Show(true);
        // Stops a fade-out that is still running, which would otherwise complete and hide the
        // lines just shown.
        _fadeOutTweener?.Rewind();
        _fadeInTweener?.Restart();
        // Comes after both tween calls, so the lines start transparent whatever alpha those calls
        // leave.
        _trailRenderersSharedMaterialCopy.OrNull()?.SetTintAlpha(0);
        if (CurrentBoost.OrNull() is { IsActive: true, OverrideSpeedLinesGradient: true } boost)
        {
            foreach (var line in _speedLineDatas)
            {
                line.SwapColorGradient(boost.BoostSpeedLinesGradient);
            }
        }
    }

    public override void StopVFX()
    {
        base.StopVFX();
        _fadeInTweener?.Rewind();
        // The boost's colours stay on during the fade and are removed when it completes.
        _fadeOutTweener?.Restart();
    }

    public override void Reset()
    {
        base.Reset();
        _fadeInTweener?.Rewind();
        _fadeOutTweener?.Rewind();
        // Called directly, because a rewound fade-out does not reach its completion handler.
        OnTrailFaded();
        _trailRenderersSharedMaterialCopy.OrNull()?.SetTintAlpha(0);
    }

    public override void CleanUp()
    {
        base.CleanUp();
        _fadeInTweener?.Kill();
        _fadeOutTweener?.Kill();
        Destroy(_trailRenderersSharedMaterialCopy);
        _speedLineDatas.ForEach(static line => line.CleanUp());
        _speedLineDatas.Clear();
    }

    /// <summary>
    /// Cleans up here too, because an effect that is attached to a wagon may be destroyed before its controller.
    /// </summary>
    protected override void OnDestroyed() => CleanUp();

    private void OnTrailFaded()
    {
        _speedLineDatas.ForEach(static line => line.Reset());
        _trailRenderers.Show(false);
    }

    /// <summary>A trail and its own colours.</summary>
    private sealed class SpeedLineData(Trail trail)
    {
        private Trail? _trailRenderer = trail;
        private Gradient? _initialTrailGradient = trail.Colors;

        public void SwapColorGradient(Gradient temporaryGradient) =>
            _trailRenderer.OrNull()?.Colors = temporaryGradient;

        public void Reset() => _trailRenderer.OrNull()?.Colors = _initialTrailGradient!;

        /// <summary>
        /// With the trail gone, later calls of SwapColorGradient and Reset do nothing.
        /// </summary>
        public void CleanUp() => (_trailRenderer, _initialTrailGradient) = (null, null);
    }
}

namespace Zipvale.Framework;

/// <summary>
/// A sprite whose picture, alpha and visibility are numbers, so that an animation clip can change them.
/// </summary>
public class TavroAnimationCurveSprite : TavroSprite
{
    /// <summary>The lowest value of <see cref="IsRendererEnabled"/> that enables the renderer.</summary>
    public float EnabledThreshold = 0.5f;

    internal bool _isAnimatingSpriteId;
    internal float _animationSpriteId;
    internal bool _isAnimatingAlpha;
    internal bool _isAnimatingRenderer;
    internal float _isRendererEnabled = 1;

    private float _prevAlpha = float.NaN;

    public bool IsAnimatingSpriteId
    {
        get => _isAnimatingSpriteId;
        set => _isAnimatingSpriteId = value;
    }

    public bool IsAnimatingAlpha
    {
        get => _isAnimatingAlpha;
        set => _isAnimatingAlpha = value;
    }

    public bool IsAnimatingRenderer
    {
        get => _isAnimatingRenderer;
        set => _isAnimatingRenderer = value;
    }

    public float AnimationSpriteId
    {
        get => _animationSpriteId;
        set
        {
            _animationSpriteId = value;
            SpriteId = (int)value;
        }
    }

    public float IsRendererEnabled
    {
        get => MeshRenderer!.IsEnabled ? 1 : 0;
        set
        {
            _isRendererEnabled = value;
            MeshRenderer!.IsEnabled = value >= EnabledThreshold;
        }
    }

    protected override void AfterFrameUpdate()
    {
        base.AfterFrameUpdate();
        if (_isAnimatingSpriteId)
        {
            SpriteId = (int)MathF.Round(_animationSpriteId);
        }

        // The previous alpha is NaN at first, so that the first frame always sets it.
        if (_isAnimatingAlpha && _alpha != _prevAlpha)
        {
            _prevAlpha = _alpha;
            SetAlpha(_alpha);
        }

        if (_isAnimatingRenderer)
        {
            MeshRenderer!.IsEnabled = _isRendererEnabled >= EnabledThreshold;
        }
    }
}

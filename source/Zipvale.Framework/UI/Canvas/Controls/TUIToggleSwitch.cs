using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A toggle whose knob slides between two anchors while its track changes colour.</summary>
public class TUIToggleSwitch : TUIToggle
{
    internal TUIImage? _background;
    internal TUIImage? _foreground;
    internal RectTransform? _offPositionAnchor;
    internal RectTransform? _onPositionAnchor;
    internal RectTransform? _stateIndicator;
    internal Ease _easeType = Ease.InQuad;
    internal float _animationDuration;

    /// <summary>Whether the first frame has come. Before that, the knob jumps to a new value.</summary>
    private bool _isInitialized;
    private Color _backgroundColorActive = Color.White;
    private Color _backgroundColorInactive = Color.White;

    public bool ShouldStyleBackground => TUIStyleResource.ShouldStyleBackground(ActiveStyleMask);

    protected override void OnCreate()
    {
        base.OnCreate();
        GetComponent<ToggleGroup>().OrNull()?.AllowsSwitchOff = true;
    }

    /// <summary>Updates the knob, because the value may have changed while the switch was inactive.</summary>
    protected override void OnActivated()
    {
        base.OnActivated();
        using var size = Transform.AtFullSize();
        SetIndicatorPosition(GetTargetPosition(), isInstant: true);
    }

    protected override void Start()
    {
        base.Start();
        _isInitialized = true;
    }

    public override void SetStyle(TUIStyleResource? style)
    {
        base.SetStyle(style);
        if (style != null && ShouldStyleBackground)
        {
            _backgroundColorActive = style.ToggleSwitchColors.Normal;
            _backgroundColorInactive = style.ToggleSwitchColors.Disabled;
            SetForegroundColor(style.NeutralColor);
            UpdateBackgroundColor();
        }
    }

    public Vector3 GetTargetPosition() =>
        (IsOn ? _onPositionAnchor : _offPositionAnchor).OrNull()?.Position ?? Vector3.Zero;

    public Color GetTargetBackgroundColor() => IsOn ? _backgroundColorActive : _backgroundColorInactive;

    /// <summary>
    /// Moves the knob to a position at once, or lets it slide. A slide ignores `position`, and always runs from one
    /// anchor to the other.
    /// </summary>
    public void SetIndicatorPosition(Vector3 position, bool isInstant)
    {
        if (_stateIndicator == null)
        {
            return;
        }

        Tweens.Kill(this);
        if (isInstant)
        {
            _stateIndicator.Position = position;
            UpdateBackgroundColor();
        }
        else
        {
            Tweens
                .Float(IsOn ? 0 : 1, IsOn ? 1 : 0, _animationDuration, UpdateInterpolation, this)
                .SetEase(_easeType)
                .SetId(this);
        }
    }

    /// <param name="ratio">0 is off, 1 on.</param>
    public void UpdateInterpolation(float ratio)
    {
        ratio = Math.Clamp(ratio, 0, 1);
        if (ShouldStyleBackground)
        {
            SetBackgroundColor(Color.Lerp(_backgroundColorInactive, _backgroundColorActive, ratio));
        }

        if (_stateIndicator != null && _offPositionAnchor != null && _onPositionAnchor != null)
        {
            using var size = Transform.AtFullSize();
            _stateIndicator.Position = Vector3.Lerp(_offPositionAnchor.Position, _onPositionAnchor.Position, ratio);
        }
    }

    public void UpdateBackgroundColor()
    {
        if (ShouldStyleBackground)
        {
            SetBackgroundColor(GetTargetBackgroundColor());
        }
    }

    public void SetBackgroundColor(Color color) => _background.OrNull()?.Color = color;

    public void SetForegroundColor(Color color) => _foreground.OrNull()?.Color = color;

    protected override void OnValueChanged(bool value)
    {
        base.OnValueChanged(value);
        using var size = Transform.AtFullSize();
        SetIndicatorPosition(GetTargetPosition(), isInstant: !_isInitialized);
    }
}

using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Gives the image on its object the style's background colour, and hides the image while this component is disabled.
/// Kept for other games.
/// </summary>
public sealed class TUIBackground : Component, ITUIElement, ITUIStylable
{
    internal TUIStyleResource? _style;

    private TUIImage? _image;

    public TUIStyleResource? Style
    {
        set => SetStyle(value);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _image = GetComponent<TUIImage>();
        LoadColorFromStyle(_style);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        SetImageEnabled(IsEnabled);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        SetImageEnabled(IsEnabled);
    }

    public void SetStyle(TUIStyleResource? style)
    {
        if (style != null)
        {
            _style = style;
            LoadColorFromStyle(style);
        }
    }

    public void LoadColorFromStyle(TUIStyleResource? style)
    {
        if (_image != null && style != null)
        {
            _image.Color = style.BackgroundColor;
        }
    }

    public void SetImageEnabled(bool isEnabled) => _image.OrNull()?.IsEnabled = isEnabled;
}

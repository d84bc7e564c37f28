using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Shows developers the trusted clock at the lower edge: green while it is trusted, red otherwise.
/// Kept for other games.
/// </summary>
public sealed class ValidatedTimeDebugGUI : Component
{
    private GuiStyle? _boxStyle;

    protected override void OnImmediateDraw()
    {
        base.OnImmediateDraw();
        _boxStyle ??= Gui.BoxStyle with
        {
            Alignment = new(0.5f, 1),
            FontSize = (int)MathF.Round(Screen.Height / 50f),
            IsBold = true,
        };
        _boxStyle = _boxStyle with { Color = ValidatedTime.IsTrusted ? new Color(0, 1, 0) : new Color(1, 0, 0) };
        Gui.Box(new Rect(0, 0, Screen.Width, Screen.Height), ValidatedTime.Instance.ToString(), _boxStyle);
    }
}

using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>
/// Gives a popup's paper, texts and labelled buttons the colours of the style that was requested for it. With the
/// program's own style, they keep theirs.
/// </summary>
internal sealed class RequestedStyle : ViewComponent
{
    public override void OpenView(Dictionary<string, object?>? parameters)
    {
        var style = ((TUIView)CurrentView!).Style;
        if (style == null || style == TUIView.ParseStyleResource(null))
        {
            return;
        }

        foreach (var graphic in SceneObject.GetComponentsInChildren<Graphic>(includeInactive: true))
        {
            if (graphic.SceneObject.GetComponentInParent<Selectable>() != null)
            {
                continue;
            }

            if (graphic is TUIText)
            {
                graphic.Color = graphic.Color == Paper.Blue ? style.PrimaryColor : style.TextColor;
            }
            else if (graphic.Color == Paper.Sheet || graphic.Color == Paper.Ground)
            {
                graphic.Color = style.NeutralColor;
            }
        }

        foreach (var button in SceneObject.GetComponentsInChildren<TUIButton>(includeInactive: true))
        {
            // Icons suit only the button's own colours.
            if (button.Text.OrNull()?.Value.Length > 0)
            {
                button.AddComponent<ButtonStyler>().SetStyle(style);
            }
        }
    }
}

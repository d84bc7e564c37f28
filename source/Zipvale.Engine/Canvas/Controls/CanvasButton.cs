namespace Zipvale.Engine;

/// <summary>A control that is clicked, by a tap or by a key.</summary>
public class CanvasButton : Selectable
{
    public event Action? Clicked;

    public override void OnPointerClick(PointerEvent pointer)
    {
        base.OnPointerClick(pointer);
        Click();
    }

    public override void OnSubmit()
    {
        base.OnSubmit();
        Click();
    }

    private void Click()
    {
        if (IsActiveAndEnabled && IsInteractable)
        {
            Listeners.Notify(Clicked);
        }
    }
}

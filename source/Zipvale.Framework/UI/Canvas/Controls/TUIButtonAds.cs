/*
 * Lets pointer events through to the base button only when they belong to a real press. Pointer
 * down records whether the input system saw a press begin in this frame, and exit, up and click
 * follow that record until the next down. Selection and submit are not filtered.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A button that ignores pointer events raised by code, and every finger but the first on the screen.
/// </summary>
public class TUIButtonAds : TUIButton
{
    private bool _wasButtonPressed;

    public override void OnPointerEnter(PointerEvent pointer)
    {
        // Enter can come just before the down of the same touch, when the record is not yet set.
        if (_wasButtonPressed || Input.MouseWentDown())
        {
            base.OnPointerEnter(pointer);
        }
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        if (_wasButtonPressed)
        {
            base.OnPointerExit(pointer);
        }
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        _wasButtonPressed = Input.MouseWentDown();
        if (_wasButtonPressed)
        {
            base.OnPointerDown(pointer);
        }
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        if (_wasButtonPressed)
        {
            base.OnPointerUp(pointer);
        }
    }

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (_wasButtonPressed)
        {
            base.OnPointerClick(pointer);
        }
    }
}

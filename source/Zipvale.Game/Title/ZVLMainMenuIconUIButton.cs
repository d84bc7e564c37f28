/*
 * Shifts the label by a fixed offset while the button shows its pressed sprite and puts it back
 * with the released one.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>A button of the title screen whose label moves with its pressed picture.</summary>
public sealed class ZVLMainMenuIconUIButton : UIButton
{
    public const float LOCALIZED_TEXT_Y_ADJUSTMENT = 17;

    internal Transform _localizedText = null!;

    private Vector3 _localizedTextOriginalPosition;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Both label positions are computed from this one, so repeated presses do not add up.
        _localizedTextOriginalPosition = _localizedText.LocalPosition;
    }

    public override void SwitchSprite(string name)
    {
        // Any other sprite name leaves the label where it is.
        if (name == ButtonDownSpriteName)
        {
            _localizedText.LocalPosition =
                _localizedTextOriginalPosition + new Vector3(0, LOCALIZED_TEXT_Y_ADJUSTMENT, 0);
        }
        else if (name == ButtonUpSpriteName)
        {
            _localizedText.LocalPosition = _localizedTextOriginalPosition;
        }

        base.SwitchSprite(name);
    }
}

/*
 * Adds its own look to the press and release of the base button. A press that is accepted shows
 * the down look; release, firing and cancelling all end in ShowRelease, which restores the up
 * look. UpdateButtonVisuals does the switching of objects and scales for both directions, and
 * RefreshVisualStartState uses it to start in the up state.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The game's button: while pressed it may also change its icon, show another object and shrink.</summary>
public class EliteUIButton : ActionUIButton
{
    internal SceneObject? _buttonDownAdditionalVisual;
    internal SceneObject? _buttonUpAdditionalVisual;
    internal bool _customButtonDownScale;
    internal Vector3 _buttonDownLocalScale = Vector3.One;
    internal bool _useCustomIconObjectDownScale;
    internal Vector3 _customIconObjectDownScale = Vector3.One;

    [Stored]
    private readonly LayoutValue _scale = new();

    public string IconUpSpriteName { get; set; } = "";

    public string IconDownSpriteName { get; set; } = "";

    public override bool OnButtonDown()
    {
        var isTaken = base.OnButtonDown();
        // The base call runs first and may change the state, so it is checked again here before
        // the down look appears.
        if (isTaken && IsEnabled && State == BaseTouchableState.IsActive)
        {
            // No listener has disabled the button or cancelled the press.
            SwitchIconSprite(IconDownSpriteName);
            UpdateButtonVisuals(isButtonUp: false);
        }

        return isTaken;
    }

    public override void OnButtonUp()
    {
        base.OnButtonUp();
        ShowRelease();
    }

    public override void OnButtonFire()
    {
        base.OnButtonFire();
        ShowRelease();
    }

    public override void OnButtonCancel()
    {
        base.OnButtonCancel();
        ShowRelease();
    }

    /// <summary>
    /// Sets the up icon before the base refresh, and the extra objects and scales after it.
    /// </summary>
    public override void RefreshVisualStartState()
    {
        SwitchIconSprite(IconUpSpriteName);
        base.RefreshVisualStartState();
        UpdateButtonVisuals(isButtonUp: true);
    }

    public void UpdateButtonVisuals(bool isButtonUp)
    {
        _buttonUpAdditionalVisual.OrNull()?.SetActive(isButtonUp);
        _buttonDownAdditionalVisual.OrNull()?.SetActive(!isButtonUp);
        if (_customButtonDownScale)
        {
            // A scale that an animation has set during the press stays.
            var scale = _scale.Take(Transform.LocalScale);
            Transform.LocalScale = isButtonUp ? scale : _buttonDownLocalScale;
            // Holds the pressed scale while the button is down, so that the next Take can tell it
            // from the button's own scale; null means that nothing is replaced.
            _scale.Replacement = isButtonUp ? null : _buttonDownLocalScale;
        }

        if (_useCustomIconObjectDownScale && IconObject != null)
        {
            // Unlike the button, the icon does not get an earlier scale back: release sets it to
            // one.
            IconObject.LocalScale = isButtonUp ? Vector3.One : _customIconObjectDownScale;
        }
    }

    public void SetIconToDownPosition() => MoveIcon(IconObjectDownOffset);

    public void RefreshIconPosition() => MoveIcon(Vector3.Zero);

    /// <summary>Also ends the look of a press during which the button was disabled.</summary>
    private void ShowRelease()
    {
        // The up icon comes first and gives way to the disabled one if the button is off.
        // Repeating this is harmless, so several release events may follow one press.
        SwitchIconSprite(IconUpSpriteName);
        if (!IsEnabled)
        {
            SwitchIconSprite(IconDisableSpriteName);
        }

        UpdateButtonVisuals(isButtonUp: true);
    }
}

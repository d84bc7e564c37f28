namespace Zipvale.Engine;

public enum ControlState
{
    Normal,

    /// <summary>The pointer is over the control.</summary>
    Highlighted,
    Pressed,
    Selected,
    Disabled,
}

/// <summary>A control's tint in each of its states.</summary>
/// <param name="FadeDuration">Seconds from one tint to the next.</param>
public readonly record struct ColorBlock(
    Color Normal,
    Color Highlighted,
    Color Pressed,
    Color Selected,
    Color Disabled,
    float Multiplier = 1,
    float FadeDuration = 0.1f
)
{
    public static readonly ColorBlock Default = new(
        Color.White,
        new Color32(245, 245, 245),
        new Color32(200, 200, 200),
        new Color32(245, 245, 245),
        new Color32(200, 200, 200, 128)
    );

    public Color this[ControlState state] =>
        state switch
        {
            ControlState.Highlighted => Highlighted,
            ControlState.Pressed => Pressed,
            ControlState.Selected => Selected,
            ControlState.Disabled => Disabled,
            _ => Normal,
        };
}

/// <summary>The sprite of a control's image in each state; where it is null, the image shows its own sprite.</summary>
public readonly record struct StateSprites(Sprite? Highlighted, Sprite? Pressed, Sprite? Selected, Sprite? Disabled)
{
    public Sprite? this[ControlState state] =>
        state switch
        {
            ControlState.Highlighted => Highlighted,
            ControlState.Pressed => Pressed,
            ControlState.Selected => Selected,
            ControlState.Disabled => Disabled,
            _ => null,
        };
}

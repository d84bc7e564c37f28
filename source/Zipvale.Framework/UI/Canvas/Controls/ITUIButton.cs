namespace Zipvale.Framework;

/// <summary>What the kit's buttons and toggles report, each time with themselves.</summary>
public interface ITUIButton
{
    event Action<ITUIButton>? Deselected;

    event Action<ITUIButton>? Pressed;

    /// <summary>Once for each tap or key press, and never after a drag.</summary>
    event Action<ITUIButton>? Released;

    event Action<ITUIButton>? Selected;
}

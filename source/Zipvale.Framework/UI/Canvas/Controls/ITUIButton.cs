namespace Zipvale.Framework;

/// <summary>The events of the kit's buttons and toggles, each with its sender.</summary>
public interface ITUIButton
{
    event Action<ITUIButton>? Deselected;

    event Action<ITUIButton>? Pressed;

    /// <summary>Raised once for each tap or key press, and never after a drag.</summary>
    event Action<ITUIButton>? Released;

    event Action<ITUIButton>? Selected;
}

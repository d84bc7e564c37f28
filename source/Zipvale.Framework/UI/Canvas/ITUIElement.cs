namespace Zipvale.Framework;

/// <summary>Marks the parts of the canvas kit.</summary>
public interface ITUIElement;

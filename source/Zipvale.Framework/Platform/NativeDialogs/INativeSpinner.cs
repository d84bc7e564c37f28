namespace Zipvale.Framework;

/// <summary>The operating system's own busy indicator.</summary>
public interface INativeSpinner;

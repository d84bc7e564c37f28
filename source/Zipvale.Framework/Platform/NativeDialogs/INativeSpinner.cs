namespace Zipvale.Framework;

/// <summary>The operating system's own sign that the program is busy.</summary>
public interface INativeSpinner;

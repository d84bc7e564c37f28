namespace Zipvale.Framework;

/// <summary>Resamples pictures for the tray just as for the hub button.</summary>
public sealed class CrossPromoBicubicTextureProcessor : BicubicTextureProcessor;

namespace Zipvale.Framework;

/// <summary>Resamples pictures for the tray just as for the hub button. Kept for other games.</summary>
public sealed class CrossPromoBicubicTextureProcessor : BicubicTextureProcessor;

using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Marks the overlay that shows the outline of a notch. Kept for other games.</summary>
public sealed class iPhoneX : Component;

using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The kinds of <see cref="PointOfInterest"/>.</summary>
public sealed class ePointOfInterestType : TypeSafeEnum
{
    public static readonly ePointOfInterestType Default = new();

    private ePointOfInterestType() { }
}

/// <summary>A place on a path to which a route can be found, by the name of its object.</summary>
public sealed class PointOfInterest : Component
{
    /// <summary>Objects with this tag are found by the <see cref="NavigationManager"/> in its first frame.</summary>
    public const string Tag = "PointOfInterest";

    internal TrackPath? _path;
    internal string _pointOfInterestType = ePointOfInterestType.Default;

    public CameraTarget? CameraTarget { get; set; }

    public AutoPilotZone? AutoPilotZone { get; set; }

    public TrackPath? Path => _path.OrNull();

    /// <summary>Null when no kind has the authored name.</summary>
    public ePointOfInterestType? PointOfInterestType
    {
        get => _pointOfInterestType == ePointOfInterestType.Default.Value ? ePointOfInterestType.Default : null;
        set => _pointOfInterestType = value?.Value ?? "";
    }
}

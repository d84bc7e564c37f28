namespace Zipvale.Game;

/// <summary>A path to which a vehicle may be switched by name. Kept for other games.</summary>
[Serializable]
public sealed class AlternateTrackPath
{
    internal string _pathName = "";
    internal TrackPath? _path;
}

using System.Numerics;

namespace Zipvale.Content.Tracks;

/// <summary>A camera that stands away from the track, for a joke too big to be seen from the rails.</summary>
internal sealed record Vista(string State, Vector3 From, Vector3 LookAt);

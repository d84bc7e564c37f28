using System.Numerics;

namespace Zipvale.Content.Tracks;

/// <summary>A camera that stands away from the track, for a joke too big to be seen from the rails.</summary>
/// <param name="JokeAt">Degrees to the right of the look at which the joke happens. Half a screen turns towards it.</param>
internal sealed record Vista(string State, Vector3 From, Vector3 LookAt, float JokeAt = 0);

using System.Numerics;

namespace Zipvale.Content.Tracks;

/// <summary>A camera that stands away from the track, for a joke too big to be seen from the rails.</summary>
/// <param name="JokeAt">
/// The angle from the middle of the view to the joke, in degrees to the right. On half a screen, the camera turns to
/// the joke.
/// </param>
internal sealed record Vista(string State, Vector3 From, Vector3 LookAt, float JokeAt = 0);

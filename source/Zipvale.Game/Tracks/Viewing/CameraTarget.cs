using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Where a camera should be, and what it should look at.</summary>
[Serializable]
public sealed record CameraTarget(SceneObject TargetPosition, SceneObject TargetLookAt);

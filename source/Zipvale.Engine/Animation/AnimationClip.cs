using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// An animation defined in code: keyframes for the object that plays the clip and for its descendants, and method calls
/// at given times.
/// </summary>
public sealed class AnimationClip : EngineObject
{
    private readonly List<AnimationTrack> _tracks = [];
    private readonly List<AnimationEvent> _events = [];

    public AnimationClip(string name, float length, bool isLooping = false) =>
        (Name, Length, IsLooping) = (name, length, isLooping);

    /// <summary>In seconds.</summary>
    public float Length { get; }

    public bool IsLooping { get; }

    public IReadOnlyList<AnimationEvent> Events => _events;

    internal List<AnimationTrack> Tracks => _tracks;

    /// <summary>
    /// Animates the local position of the object at a path such as "Body/Lid"; an empty path means the object that
    /// plays the clip.
    /// </summary>
    public AnimationClip Move(string path, params (float Time, Vector3 Position)[] keys) =>
        Add(path, PoseProperty.Position, keys);

    /// <summary>Animates the local rotation, in degrees; an angle may exceed a full turn.</summary>
    public AnimationClip Turn(string path, params (float Time, Vector3 EulerAngles)[] keys) =>
        Add(path, PoseProperty.Rotation, keys);

    public AnimationClip Scale(string path, params (float Time, Vector3 Scale)[] keys) =>
        Add(path, PoseProperty.Scale, keys);

    /// <summary>Animates any number: `apply` receives the object at the path and the current value.</summary>
    public AnimationClip Float(string path, Action<SceneObject, float> apply, params (float Time, float Value)[] keys)
    {
        var vectors = Array.ConvertAll(keys, static key => (key.Time, new Vector3(key.Value, 0, 0)));
        _tracks.Add(new AnimationTrack(path, PoseProperty.Custom, vectors, apply));
        return this;
    }

    /// <summary>Adds a call to a method, by name, on the components of the object that plays the clip.</summary>
    public AnimationClip AddEvent(string method, float time)
    {
        _events.Add(new AnimationEvent(method, time));
        _events.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        return this;
    }

    private AnimationClip Add(string path, PoseProperty property, (float, Vector3)[] keys)
    {
        _tracks.Add(new AnimationTrack(path, property, keys, null));
        return this;
    }
}

/// <summary>A method to call when a clip reaches a time, in seconds.</summary>
public readonly record struct AnimationEvent(string Method, float Time);

/// <summary>The property that a track animates.</summary>
internal enum PoseProperty
{
    Position,
    Rotation,
    Scale,
    Custom,
}

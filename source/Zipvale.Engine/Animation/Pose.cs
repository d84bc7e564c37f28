/*
 * Blends clips into one running average per animated property. A frame calls Begin, which zeroes
 * the weights, then Blend for each running clip, then Apply, which writes the results to the
 * scene. Clips that animate the same property of the same object share a channel, so their values
 * mix there instead of overwriting each other. A clip is bound to its channels on its first Blend,
 * and channels stay in the list afterwards.
 */
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// All properties that the clips of one animator or clip player animate, blended from the running clips and then
/// applied at once. Positions, rotations and scales that no running clip animates return to their original values.
/// </summary>
internal sealed class Pose(Transform root)
{
    private readonly List<Channel> _channels = [];
    /// <summary>
    /// Index i belongs to track i of the clip; null marks a track whose object was not found, which
    /// is neither searched for nor warned about again.
    /// </summary>
    private readonly Dictionary<AnimationClip, Channel?[]> _bindings = [];

    public void Begin()
    {
        foreach (var channel in _channels)
        {
            channel.Weight = 0;
        }
    }

    /// <summary>
    /// Blends a clip at a given time into the pose. `weight` is relative to the weights of the clips that were blended
    /// earlier in this frame.
    /// </summary>
    public void Blend(AnimationClip clip, float time, float weight)
    {
        var channels = ChannelsOf(clip);
        for (var i = 0; i < channels.Length; i++)
        {
            channels[i]?.Blend(clip.Tracks[i].ValueAt(time), weight);
        }
    }

    public void Apply()
    {
        foreach (var channel in _channels)
        {
            channel.Apply();
        }
    }

    private Channel?[] ChannelsOf(AnimationClip clip)
    {
        if (!_bindings.TryGetValue(clip, out var channels))
        {
            channels = clip.Tracks.Select(Bind).ToArray();
            _bindings.Add(clip, channels);
        }

        return channels;
    }

    private Channel? Bind(AnimationTrack track)
    {
        var target = track.Path.Length == 0 ? root : root.Find(track.Path);
        if (target is null)
        {
            Log.Warning($"An animation moves {track.Path}, which is not there.", root);
            return null;
        }

        // The setter is compared too, because custom tracks on one object share the same property
        // value and differ only by it.
        var channel = _channels.Find(known =>
            known.Target == target && known.Property == track.Property && known.Setter == track.Apply
        );
        if (channel is null)
        {
            channel = new Channel(target, track.Property, track.Apply);
            _channels.Add(channel);
        }

        return channel;
    }

    private sealed class Channel(Transform target, PoseProperty property, Action<SceneObject, float>? setter)
    {
        /// <summary>
        /// Read when the first track binds to this property, before the channel writes to it, so it
        /// holds the unanimated value.
        /// </summary>
        private readonly Vector3 _rest = property == PoseProperty.Scale ? target.LocalScale : target.LocalPosition;
        private readonly Quaternion _restRotation = target.LocalRotation;
        private Vector3 _value;
        private Quaternion _rotation;

        public Transform Target { get; } = target;

        public PoseProperty Property { get; } = property;

        public Action<SceneObject, float>? Setter { get; } = setter;

        public float Weight { get; set; }

        public void Blend(Vector3 value, float weight)
        {
            Weight += weight;
            // Weights 1, 1 and 2 give ratios 1, 0.5 and 0.5, so the final shares are 0.25, 0.25
            // and 0.5. The first positive weight gives 1, which replaces the value left from the
            // previous frame.
            var ratio = Weight > 0 ? weight / Weight : 0;
            if (Property == PoseProperty.Rotation)
            {
                var rotation = Rotations.FromEuler(value);
                _rotation = ratio >= 1 ? rotation : Quaternion.Slerp(_rotation, rotation, ratio);
            }
            else
            {
                _value = ratio >= 1 ? value : Vector3.Lerp(_value, value, ratio);
            }
        }

        public void Apply()
        {
            if (Target.IsDestroyed)
            {
                return;
            }

            // A total weight of 0.25 moves a quarter of the way from rest to the blended value; 0
            // restores the rest value.
            var share = Math.Clamp(Weight, 0, 1);
            switch (Property)
            {
                case PoseProperty.Position:
                    Target.LocalPosition = Vector3.Lerp(_rest, _value, share);
                    break;
                case PoseProperty.Scale:
                    Target.LocalScale = Vector3.Lerp(_rest, _value, share);
                    break;
                case PoseProperty.Rotation:
                    Target.LocalRotation = share >= 1 ? _rotation : Quaternion.Slerp(_restRotation, _rotation, share);
                    break;
                // Custom properties have no rest value, so they get the blended value unscaled,
                // and keep their last one at weight 0.
                case PoseProperty.Custom when share > 0:
                    Setter!(Target.SceneObject, _value.X);
                    break;
            }
        }
    }
}

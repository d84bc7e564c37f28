using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

internal sealed partial class TrackEvents
{
    /// <summary>
    /// The distance at which a sound can still be heard. It is large, so that sounds do not fade out early when a fast
    /// train leaves them behind.
    /// </summary>
    private const float SoundRange = 800;

    /// <summary>Plays a sound at a place, `delay` seconds after a player's train has passed it.</summary>
    public TrackEvents Sound(string name, float place, float delay = 0)
    {
        At(name, place, passed => AddSound(passed, name, delay));
        return this;
    }

    /// <summary>Plays a random one of the sounds `name_1` to `name_count` at a place.</summary>
    public TrackEvents AnySound(string name, int count, float place)
    {
        At(
            name,
            place,
            passed =>
                Add<SingleRandomSFXTrackAttachedEventComponent>(
                    passed,
                    sound =>
                    {
                        sound._audioClips = [.. Enumerable.Range(1, count).Select(i => Clip($"{name}_{i}"))];
                        sound._sfxRange = SoundRange;
                    }
                )
        );
        return this;
    }

    /// <summary>
    /// Plays the notes `name_1` to `name_count` at even distances along a stretch. A faster train plays a faster tune.
    /// </summary>
    public TrackEvents Tune(string name, int count, float from, float to)
    {
        for (var note = 0; note < count; note++)
        {
            Sound($"{name}_{note + 1}", from + (to - from) * note / (count - 1));
        }

        return this;
    }

    /// <summary>Plays `name_START`, `name_LOOP` and `name_END` along a stretch, loudest in its middle.</summary>
    public TrackEvents Loop(string name, float from, float to)
    {
        var middle = new SceneObject(name, layer.Parent).Transform;
        middle.Position = layer.Plan.At((from + to) / 2).Position;
        var (left, right) = (AddLoop(Lane.Left), AddLoop(Lane.Right));
        (left._otherRaceLaneLoopingSFXComponent, right._otherRaceLaneLoopingSFXComponent) = (right, left);
        return this;

        LoopingSFXTrackAttachedEventComponent AddLoop(Lane lane) =>
            Add<LoopingSFXTrackAttachedEventComponent>(
                On(lane, name, from, to),
                loop =>
                {
                    loop._uniqueId = name + "_LOOP";
                    loop._beginAudioClip = Clip(name + "_START");
                    loop._loopingAudioClip = Clip(name + "_LOOP");
                    loop._endAudioClip = Clip(name + "_END");
                    (loop._sfxAnchor, loop._sfxRange) = (middle, MathF.Abs(to - from) / 2 + SoundRange / 2);
                }
            );
    }

    /// <param name="isForAll">Whether the computer's train triggers the sound too.</param>
    public static void AddSound(TrackAttachedEvent to, string name, float delay = 0, bool isForAll = false) =>
        Add<SingleSFXTrackAttachedEventComponent>(
            to,
            sound =>
            {
                (sound._audioClip, sound._delay) = (Clip(name), delay);
                (sound._sfxRange, sound._computerCanTrigger) = (SoundRange, isForAll);
            }
        );

    private static AudioClip? Clip(string name) => AudioManager.FindSFX(name);
}

/*
 * Builds the two kinds of sound object that AudioManager3D names by resource path: one source for
 * a single sound, and three for a loop with a beginning and an end. Each template fills the root
 * it is given and hands the sources to the handler on it.
 */
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Races;

/// <summary>A source for positional sounds that play once.</summary>
[Resource(AudioManager3D.AUDIO_SOURCE_PREFAB_PATH)]
internal sealed class PooledSound : Template
{
    public override void Build(SceneObject root) =>
        root.AddComponent<AudioSourceHandler>(handler => handler._audioSource = root.AddComponent<AudioSource>());
}

/// <summary>The three sources of a positional loop.</summary>
[Resource(AudioManager3D.LOOPING_SFX_SOURCE_PREFAB_PATH)]
internal sealed class PooledLoop : Template
{
    public override void Build(SceneObject root)
    {
        root.AddComponent<LoopingSFX3DHandler>(handler =>
        {
            handler._beginAudioSource = Part("Begin");
            handler._loopingAudioSource = Part("Loop");
            handler._endAudioSource = Part("End");
        });

        // Each part is a child with its own source, so the end of a loop can start while the loop
        // still sounds.
        AudioSource Part(string name) => new SceneObject(name, root.Transform).AddComponent<AudioSource>();
    }
}

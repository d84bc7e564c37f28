using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Plays the sounds of a race from where they happen.</summary>
public class GameSceneAudioService : Component
{
    public AudioSourceHandler? Play3DSFXUnderTransform(
        SceneObject sfxId,
        AudioManager3D.eSfxType sfxType,
        Transform parentTransform,
        AudioClip? audioclip,
        AudioManager3D.AudioSourceData? audioSourceData = null
    ) =>
        AudioManager3D.Instance.Play3DSFXUnderTransform(
            sfxId,
            sfxType,
            parentTransform,
            audioclip,
            audioSourceData ?? GameConstants.DEFAULT_3D_AUDIO_SOURCE_DATA
        );

    public LoopingSFX3DHandler? Play3DLoopingSFXUnderTransform(
        SceneObject sfxId,
        AudioManager3D.eSfxType sfxType,
        Transform parentTransform,
        AudioClip? beginClip,
        AudioClip? loopClip,
        AudioClip? endClip,
        string loopingSFXName,
        AudioManager3D.AudioSourceData? audioSourceData = null
    ) =>
        AudioManager3D.Instance.Play3DLoopingSFXUnderTransform(
            sfxId,
            sfxType,
            parentTransform,
            beginClip,
            loopClip,
            endClip,
            loopingSFXName,
            audioSourceData ?? GameConstants.DEFAULT_3D_AUDIO_SOURCE_DATA
        );

    public void Stop3DSFX(string audioName, SceneObject sfxId) => AudioManager3D.Instance.Stop3DSFX(audioName, sfxId);

    public void Stop3DLoopingSFX(string loopSFXName, SceneObject sfxId) =>
        AudioManager3D.Instance.StopLooping3DSFX(loopSFXName, sfxId);
}

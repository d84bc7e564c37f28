/*
 * Maps a button's press and release to one-shot interface sounds, using the subscriptions that the
 * base class holds while the effect is active.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Plays a clip at the press and one at the release.</summary>
public sealed class SoundButtonEffect : TUIButtonEffect
{
    public AudioClip? PressedSoundEffect { get; set; }

    public AudioClip? ReleasedSoundEffect { get; set; }

    protected override void OnButtonPressed(ITUIButton button) => Play(PressedSoundEffect);

    protected override void OnButtonReleased(ITUIButton button) => Play(ReleasedSoundEffect);

    /// <summary>
    /// An unset clip means silence, and the audio manager is then not touched.
    /// </summary>
    private static void Play(AudioClip? clip)
    {
        if (clip != null)
        {
            AudioManager.Instance.PlayUISFX(clip, playOneShot: true);
        }
    }
}

/*
 * Picks a clip on each PlaySFX call and remembers it, so that StopSFX, which the base class calls
 * on Reset, stops the clip that was really played.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Plays one of several clips, chosen at random each time.</summary>
public class SingleRandomSFXTrackAttachedEventComponent : SFXTrackAttachedEventComponent
{
    internal List<AudioClip?> _audioClips = [];

    private AudioClip? _currentAudioClip;

    protected override void PlaySFX(VehicleBase vehicleBase)
    {
        base.PlaySFX(vehicleBase);
        if (_audioClips.Count > 0)
        {
            // The list may hold null entries; picking one makes this pass silent.
            _currentAudioClip = Dice.Pick(_audioClips);
        }

        if (_currentAudioClip != null)
        {
            PlayAtAnchor(_currentAudioClip);
        }
    }

    protected override void StopSFX()
    {
        base.StopSFX();
        StopAtAnchor(_currentAudioClip);
    }
}

/*
 * Plays its clip after an optional delay, through the base class's After. A Reset there cancels a
 * start that is still waiting, before it calls StopSFX.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Plays one clip once.</summary>
public class SingleSFXTrackAttachedEventComponent : SFXTrackAttachedEventComponent
{
    internal AudioClip? _audioClip;

    /// <summary>Seconds.</summary>
    internal float _delay;

    /// <summary>Whether the clip is played without a position.</summary>
    internal bool _play2DSFX;

    protected override void PlaySFX(VehicleBase vehicleBase)
    {
        base.PlaySFX(vehicleBase);
        if (_audioClip != null)
        {
            // With a delay of 0, Play runs at once within this call. Play relies on the null check
            // above.
            After(_delay, Play);
        }
    }

    protected override void StopSFX()
    {
        base.StopSFX();
        StopAtAnchor(_audioClip);
    }

    private void Play()
    {
        if (_play2DSFX)
        {
            AudioManager.Instance.PlaySFX(_audioClip);
        }
        else
        {
            PlayAtAnchor(_audioClip!);
        }
    }
}

using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Lines that rush past the edges of a player's part of the screen.</summary>
public class UISpeedLinesVFX : Component
{
    private const float POSITION_Z = -0.5f;

    /// <summary>Its local x and z scales are the width and the height of the effect on the screen.</summary>
    internal ParticleEmitter? _particleSystem;

    /// <summary>
    /// Stretches the effect over the screen, or over one half of it for two players. Does nothing on weak devices.
    /// </summary>
    public void Init(PlayerRaceUI.eRaceUISide raceSide)
    {
        if (ApplicationServices.IsInstanceNull || _particleSystem == null)
        {
            return;
        }

        var services = ApplicationServices.Instance;
        if (services.TierService.GetTierForFeature(TierService.eFeatureID.OPTIONAL_VFX) <= TierService.eDeviceTier.LOW)
        {
            return;
        }

        var (width, x) = (ScreenUtility.ScreenWidth, 0f);
        if (services.GameStatusService.IsTwoPlayers)
        {
            width /= 2;
            x = raceSide == PlayerRaceUI.eRaceUISide.LEFT ? -width / 2 : width / 2;
        }

        _particleSystem.Transform.LocalScale = new Vector3(width, 0, ScreenUtility.ScreenHeight);
        _particleSystem.Transform.Position = new Vector3(x, 0, POSITION_Z);
    }

    /// <summary>Does nothing if <see cref="Init"/> gave the effect no size.</summary>
    public void Play()
    {
        if (_particleSystem != null && _particleSystem.Transform.LocalScale != Vector3.Zero)
        {
            _particleSystem.Play();
        }
    }

    public void Pause()
    {
        if (_particleSystem != null && _particleSystem.IsPlaying)
        {
            _particleSystem.Pause();
        }
    }

    public void Resume()
    {
        if (_particleSystem != null && _particleSystem.IsPaused)
        {
            _particleSystem.Play();
        }
    }

    public void Stop() => _particleSystem.OrNull()?.Clear();

    protected override void OnDestroyed() => Stop();
}

/*
 * Runs a timed flash on the button's material. StartEffect only resets the clock and sets a flag;
 * Update then raises the flash amount frame by frame, asks the base class to change the icon, and
 * clears the flash when time is up.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Turns the icon nearly white, with a few stars, and switches to the next icon at the brightest moment.
/// </summary>
public class TavroNetworkHubButtonUISparkle : TavroNetworkHubButtonUIEffect
{
    private const float Brightest = 0.7f;
    private const float BrightEnough = 0.6f;

    private static readonly int s_flashAmount = Shader.PropertyId("_FlashAmount");

    internal bool _sparkleEnabled;
    internal MeshRenderer? _renderer;
    internal float _shiningTime = 0.5f;
    internal ParticleEmitter? _sparkleParticleSystem;

    private float _currentTime;
    private bool _isShining;
    private float _shineLerp;

    protected virtual Material? RendererMaterial
    {
        get => _renderer.OrNull()?.SharedMaterial;
        set => _renderer.OrNull()?.SharedMaterial = value;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The flash is written to a copy, so other objects that use the shared material do not
        // flash too.
        if (RendererMaterial.OrNull() is { } shared)
        {
            RendererMaterial = new Material(shared);
        }
    }

    protected override void Update()
    {
        base.Update();
        if (!_isShining)
        {
            return;
        }

        // Tested before time is added, so the last bright frame is still drawn before the flash
        // drops to 0.
        if (_currentTime > _shiningTime)
        {
            _isShining = false;
            Shine(0);
            return;
        }

        _currentTime += TavroNetworkHubButtonManager.Instance.UseUnscaledTime ? Time.UnscaledDeltaTime : Time.DeltaTime;
        // With a shining time of 0.5, the amount is 0.35 after 0.25 seconds and reaches 0.6, where
        // the icon may change, after about 0.43.
        Shine(Brightest * Math.Clamp(_currentTime / _shiningTime, 0, 1));
        // Must follow Shine, since CanSwitchIcon reads the amount that Shine has just stored.
        ChangeIcon();
        if (_sparkleEnabled)
        {
            _sparkleParticleSystem.OrNull()?.Play();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        RendererMaterial = null;
    }

    public override void StartEffect() => (_currentTime, _isShining) = (0, true);

    protected override bool CanSwitchIcon() => _shineLerp is >= BrightEnough and <= Brightest;

    private void Shine(float amount)
    {
        _shineLerp = amount;
        RendererMaterial.OrNull()?.SetFloat(s_flashAmount, amount);
    }
}

using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The rev meter of the countdown: the zone in which its needle is caught decides the first boost.</summary>
public class Tachometer : Component
{
    private const int ZONES = 8;
    private const int BASE_ZONES_COUNT = 3;
    private const float Range = 180;
    private const float FADE_DURATION = 0.5f;
    private const float CogSpeed = 400;

    internal SceneObject _tachometerVisualContainer = null!;
    internal Transform _needleAnchor = null!;
    internal TavroSprite _needleSprite = null!;

    /// <summary>Covers the zones that the train has not reached yet.</summary>
    internal Transform _tachometerOverlay = null!;
    internal TavroSprite _highlight = null!;
    internal List<Transform> _cogs = [];

    private float _ratio;
    private int _litZone;
    private Tween? _fade;

    public int HightestUnlockedZoneIndex { get; private set; } = BASE_ZONES_COUNT - 1;

    public int CurrentZoneIndex => Math.Clamp((int)(_ratio * ZONES), 0, HightestUnlockedZoneIndex);

    public static int HighestZoneFor(int startingSpeedStat) =>
        Math.Clamp(startingSpeedStat + BASE_ZONES_COUNT, 1, ZONES) - 1;

    /// <summary>How far the needle may turn, as a share of the dial.</summary>
    public float InitializeMeter(int startingSpeedStat)
    {
        HightestUnlockedZoneIndex = HighestZoneFor(startingSpeedStat);
        var cap = (HightestUnlockedZoneIndex + 1f) / ZONES;
        _tachometerOverlay.LocalRotation = Rotations.About(Vector3.UnitZ, -Range * cap);
        _litZone = 0;
        UpdateNeedleRatio(0);
        return cap;
    }

    public void UpdateNeedleRatio(float ratio)
    {
        _ratio = ratio;
        _needleAnchor.LocalRotation = Rotations.About(Vector3.UnitZ, Range * (0.5f - ratio));
        for (var i = 0; i < _cogs.Count; i++)
        {
            _cogs[i].Rotate(new Vector3(0, 0, (i % 2 == 0 ? 1 : -1) * ratio * CogSpeed * Time.DeltaTime));
        }

        _highlight.Transform.LocalRotation = Rotations.About(
            Vector3.UnitZ,
            Range * (0.5f - (CurrentZoneIndex + 0.5f) / ZONES)
        );
        if (CurrentZoneIndex != _litZone)
        {
            _litZone = CurrentZoneIndex;
            if (_litZone > 0)
            {
                AudioManager.Instance.PlaySFX($"ZVL2_IG_StartBoostLight_{_litZone}");
            }
        }
    }

    /// <summary>The zone under the needle; -1 when the engine was never revved.</summary>
    public int OnMeterLock() => _ratio <= 0 ? -1 : CurrentZoneIndex;

    public void ShowVisual()
    {
        _fade?.Kill();
        _tachometerVisualContainer.SetActive(true);
        _needleSprite.Alpha = 0;
        _fade = Tweens.Float(0, 1, FADE_DURATION, alpha => _needleSprite.Alpha = alpha, _needleSprite);
    }

    public void HideVisual()
    {
        _fade?.Kill();
        _fade = null;
        _tachometerVisualContainer.SetActive(false);
    }
}

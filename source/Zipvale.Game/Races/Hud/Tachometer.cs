/*
 * Turns a needle by a ratio, works out from its tip which zone it points at, and lights that zone
 * with a sound. InitializeMeter comes first: the starting speed sets the last unlocked zone, which
 * limits both the needle and the zone search. SetVisualActive says whether the mode uses the
 * meter, and ShowVisual respects that choice. UpdateNeedleRatio then takes each new ratio, and
 * OnMeterLock reports the zone in which the needle stands. The light blinks on a timer of its own,
 * faster as the ratio rises.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The rev meter of the countdown: the zone in which its needle is caught decides the first boost.</summary>
public class Tachometer : Component
{
    public const string TACHOMETER_ANIMATION_NAME = "CogsLoop";
    public const int ZoneCount = 8;

    private const string OVERLAY_SHADER_TOP_NAME = "_PositionTopVertical";
    private const string OVERLAY_SHADER_BOTTOM_NAME = "_PositionBottomVertical";
    private const float TACHOMETER_LIGHT_DEFAULT_BLINK_DELAY = 0.55f;
    private const float START_RATIO_ROTATION = 0;
    private const float END_RATIO_ROTATION = 180;
    private const float FADE_DURATION = 0.5f;
    private const int BASE_ZONES_COUNT = 3;
    private const float RATIO_SPEED_GEAR_ROTATION_MULTIPLIER = 13.5f;

    private static readonly Dictionary<int, string> INDEX_TO_START_BOOST_SFX = new()
    {
        [1] = "ZVL2_IG_StartBoostLight_1",
        [2] = "ZVL2_IG_StartBoostLight_2",
        [3] = "ZVL2_IG_StartBoostLight_3",
        [4] = "ZVL2_IG_StartBoostLight_4",
        [5] = "ZVL2_IG_StartBoostLight_5",
        [6] = "ZVL2_IG_StartBoostLight_6",
        [7] = "ZVL2_IG_StartBoostLight_7",
    };

    internal SceneObject _tachometerVisualContainer = null!;
    /// <summary>
    /// Must be in order from the dial's start to its end, because the current zone is found by
    /// walking up the list. It needs an entry for every index that HighestZoneFor can return, up to
    /// 7.
    /// </summary>
    internal List<MeterZone> _meterZones = [];
    internal TavroSprite _needleSprite = null!;
    internal Transform _needleAnchor = null!;
    internal Transform _needlePointAnchor = null!;
    internal DialController _needleDial = null!;

    /// <summary>Covers the zones that the train has not reached yet.</summary>
    internal Transform _tachometerOverlay = null!;
    internal Renderer _tachometerOverlayRenderer = null!;
    internal ClipPlayer _tachometerAnimation = null!;
    internal Renderer _tachometerLight = null!;
    internal Transform _shaderTopAnchor = null!;
    internal Transform _shaderBottomAnchor = null!;

    private readonly Timer _tachometerLightTimer = new(TACHOMETER_LIGHT_DEFAULT_BLINK_DELAY);
    private Material _cachedTachometerOverlayMaterial = null!;
    private bool _visualActive;
    private SceneObject? _previousHighlight;
    private Tween? _fadeSequence;
    private MeterZone? _highestUnlockedMeterZone;

    public int CurrentZoneIndex => _meterZones.IndexOf(GetCurrentMeterZone());

    public int HightestUnlockedZoneIndex =>
        _highestUnlockedMeterZone is null ? BASE_ZONES_COUNT - 1 : _meterZones.IndexOf(_highestUnlockedMeterZone);

    /// <summary>
    /// Three zones are open at a stat of 0, and each point opens one more: 0 gives index 2, 4 gives
    /// 6, and 5 or more gives 7. The lower limit keeps very negative stats at index 0.
    /// </summary>
    public static int HighestZoneFor(int startingSpeedStat) =>
        Math.Clamp(startingSpeedStat + BASE_ZONES_COUNT, 1, ZoneCount) - 1;

    /// <summary>Returns how far the needle may turn, as a ratio of the dial.</summary>
    public float InitializeMeter(int startingSpeedStat)
    {
        _highestUnlockedMeterZone = _meterZones[HighestZoneFor(startingSpeedStat)];
        _tachometerOverlay.LocalRotation = Rotations.FromEuler(0, 0, _highestUnlockedMeterZone._maxRotation);
        foreach (var zone in _meterZones)
        {
            zone.Highlight.OrNull()?.SetActive(zone == _meterZones[0]);
        }

        _previousHighlight = _meterZones[0].Highlight;
        // Lasts until the method returns, so the dial, the needle's limit and the two shader edges
        // are all measured under the same conditions.
        using var size = Transform.AtFullSize();
        _needleDial.Init(_meterZones[0].ZoneStartAnchor.Position, START_RATIO_ROTATION, END_RATIO_ROTATION);
        _needleDial.RatioCap = _needleDial.CalculateRatioCap(_highestUnlockedMeterZone.ZoneEndAnchor);

        _tachometerOverlayRenderer.OwnMaterial(ref _cachedTachometerOverlayMaterial);
        _cachedTachometerOverlayMaterial.SetFloat(OVERLAY_SHADER_TOP_NAME, _shaderTopAnchor.Position.Y);
        _cachedTachometerOverlayMaterial.SetFloat(OVERLAY_SHADER_BOTTOM_NAME, _shaderBottomAnchor.Position.Y);

        _tachometerAnimation.Play(TACHOMETER_ANIMATION_NAME);
        _tachometerLightTimer.OnDone = BlinkLight;
        _tachometerLightTimer.Start();
        return _needleDial.RatioCap;
    }

    public void Reset()
    {
        HideVisual();
        UpdateNeedleRatio(0);
    }

    protected override void Update() => _tachometerLightTimer.Update();

    protected override void OnDestroyed()
    {
        _fadeSequence?.Kill();
        Destroy(_cachedTachometerOverlayMaterial);
        _highestUnlockedMeterZone = null;
        _tachometerLightTimer.Stop();
        _tachometerLightTimer.OnDone = null;
    }

    /// <summary>Sets whether this meter is used in the current mode.</summary>
    public void SetVisualActive(bool active)
    {
        _visualActive = active;
        Display(active);
    }

    public void ShowVisual()
    {
        // Ends an older fade and sets the needle's alpha to 0, so each showing fades in from
        // nothing. The container appears only if SetVisualActive(true) came before.
        HideVisual();
        Display(_visualActive);
        _fadeSequence = _needleSprite.FadeTo(1, FADE_DURATION);
    }

    public void HideVisual()
    {
        _fadeSequence?.Kill();
        _fadeSequence = null;
        Display(false);
        _needleSprite.Alpha = 0;
    }

    public void UpdateNeedleRatio(float ratio)
    {
        _needleDial.UpdateNeedleRatio(ratio);
        _tachometerAnimation.SetSpeed(TACHOMETER_ANIMATION_NAME, ratio * RATIO_SPEED_GEAR_ROTATION_MULTIPLIER);
        // The delay falls from 0.55 seconds at ratio 0 to 0.3 at 0.5 and 0.05 at 1. A ratio of 1.1
        // or more would leave no positive delay.
        _tachometerLightTimer.StartTime = TACHOMETER_LIGHT_DEFAULT_BLINK_DELAY - 0.5f * ratio;
        if (!_visualActive)
        {
            return;
        }

        var index = CurrentZoneIndex;
        var highlight = _meterZones[index].Highlight;
        // While the zone stays the same, nothing is lit or played again. A zone without a
        // highlight leaves the previous one lit and makes no sound.
        if (highlight == null || highlight == _previousHighlight)
        {
            return;
        }

        _previousHighlight.OrNull()?.SetActive(false);
        highlight.SetActive(true);
        _previousHighlight = highlight;
        // Zone 0 has no entry, so the return to the start in Reset is silent.
        if (INDEX_TO_START_BOOST_SFX.TryGetValue(index, out var sound))
        {
            AudioManager.Instance.PlaySFX(sound);
        }
    }

    /// <summary>The zone under the needle, never above the highest unlocked one.</summary>
    public MeterZone GetCurrentMeterZone()
    {
        var ratio = _needleDial.CalculateRatioCap(_needlePointAnchor);
        var highest = _highestUnlockedMeterZone is null ? 0 : HightestUnlockedZoneIndex;
        var index = 0;
        // The needle leaves a zone as soon as its tip reaches the start of the next. The limit
        // matters when the needle stands at the very end of the last unlocked zone: with highest
        // at 2, zone 3 is not even compared.
        while (index < highest && ratio >= _needleDial.CalculateRatioCap(_meterZones[index + 1].ZoneStartAnchor))
        {
            index++;
        }

        return _meterZones[index];
    }

    /// <summary>The index of the zone under the needle; -1 if the needle is at zero.</summary>
    public int OnMeterLock() => _needleAnchor.LocalEulerAngles.LengthSquared() < 1e-10f ? -1 : CurrentZoneIndex;

    public void Pause()
    {
        // Only HideVisual clears this field, so it is still set after the fade has finished. Not
        // null therefore means that the meter was shown and has not been hidden since.
        if (_fadeSequence is not null)
        {
            _fadeSequence.Pause();
            _tachometerLightTimer.Pause();
        }
    }

    public void Resume()
    {
        if (_fadeSequence is not null)
        {
            _fadeSequence.Play();
            _tachometerLightTimer.Resume();
        }
    }

    private void Display(bool isShown)
    {
        _tachometerVisualContainer.SetActive(isShown);
        if (isShown)
        {
            _tachometerLightTimer.Start(TACHOMETER_LIGHT_DEFAULT_BLINK_DELAY);
        }
        else
        {
            _tachometerLightTimer.Stop();
        }
    }

    /// <summary>
    /// Each call flips the light and sets up the next call, so a full blink takes two delays: 1.1
    /// seconds at ratio 0.
    /// </summary>
    private void BlinkLight()
    {
        _tachometerLight.IsEnabled = !_tachometerLight.IsEnabled;
        _tachometerLightTimer.Restart();
    }

    [Serializable]
    public sealed class MeterZone
    {
        public Transform ZoneStartAnchor = null!;
        public Transform ZoneEndAnchor = null!;
        public SceneObject? Highlight;

        /// <summary>The overlay's rotation in degrees when this is the last unlocked zone.</summary>
        internal float _maxRotation;
    }
}

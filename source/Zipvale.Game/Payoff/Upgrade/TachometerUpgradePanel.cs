/*
 * Turns the meter's cover to open one zone, then revs the needle into it. InitializeMeter sets the
 * state before the upgrade and must run before DoPayoffAnimation, whose rev passes each ratio to
 * SetNeedleRatio for the needle, the gears and the light. Meanwhile Update drives the blinking and
 * keeps the cover's clipping in place.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Celebrates a starting speed upgrade: the cover of the rev meter turns by one zone.</summary>
public class TachometerUpgradePanel : DialUpgradePanel
{
    public const float END_RATIO_ROTATION = 180;
    public const float ROTATE_DURATION = 1.5f;
    public const string OVERLAY_SHADER_TOP_NAME = "_PositionTopVertical";
    public const string OVERLAY_SHADER_BOTTOM_NAME = "_PositionBottomVertical";
    public const string TACHOMETER_ANIMATION_NAME = "CogsLoop";
    public const float TACHOMETER_LIGHT_DEFAULT_BLINK_DELAY = 0.55f;
    public const float RATIO_SPEED_GEAR_ROTATION_MULTIPLIER = 13.5f;
    public const float DELAY_SFX_DURATION = 0.25f;
    public const float LIGHTNING_WAVE_MOVEMENT_DURATION = 1;
    public const float LIGHTNING_NOVA_INSERT_TIME = 1.5f;

    internal List<MeterZone> _meterZones = [];
    internal DialController _needleDial = null!;
    internal Transform _tachometerOverlay = null!;
    internal Renderer _tachometerOverlayRenderer = null!;
    internal ClipPlayer _tachometerAnimation = null!;
    internal Renderer _tachometerLight = null!;
    internal Transform _shaderTopAnchor = null!;
    internal Transform _shaderBottomAnchor = null!;

    private readonly Timer _tachometerLightTimer = new(TACHOMETER_LIGHT_DEFAULT_BLINK_DELAY);
    /// <summary>
    /// A copy that belongs to this panel: null until InitializeMeter, and destroyed with the panel.
    /// </summary>
    private Material? _cachedTachometerOverlayMaterial;
    private int _highestUnlockedMeterZone;

    /// <param name="startingSpeedStat">The train's starting speed before the upgrade.</param>
    public void InitializeMeter(int startingSpeedStat)
    {
        // With four zones, a stat of 0 opens zone 1, and a stat of 3 is held at 2, so zone 3 opens
        // again.
        _highestUnlockedMeterZone = HighestOpenZone(startingSpeedStat, _meterZones.Count);
        _tachometerOverlay.LocalEulerAngles = OverlayAngles(_highestUnlockedMeterZone);
        using var size = Transform.AtFullSize();
        _needleDial.Init(_meterZones[0].ZoneStartAnchor.Position, START_RATIO_ROTATION, END_RATIO_ROTATION);
        // The cap is the end of the zone that is still covered, because the needle moves only
        // after the cover has turned.
        _needleDial.RatioCap = _needleDial.CalculateRatioCap(_meterZones[_highestUnlockedMeterZone + 1].ZoneEndAnchor);
        // ClipOverlay and SetPanelAlpha skip the cover while there is no material, so the copy is
        // made before both are called.
        _tachometerOverlayRenderer.OwnMaterial(ref _cachedTachometerOverlayMaterial);
        ClipOverlay();
        _tachometerAnimation.Play(TACHOMETER_ANIMATION_NAME);
        _tachometerLightTimer.OnDone = Blink;
        StartBlinking(true);
        SetPanelAlpha(0);
    }

    protected override void Update()
    {
        _tachometerLightTimer.Update();
        // The anchors move with the shaking panel, so their heights are sent again in each frame.
        ClipOverlay();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_cachedTachometerOverlayMaterial);
        StartBlinking(false);
        _tachometerLightTimer.OnDone = null;
    }

    public override void SetPanelAlpha(float alpha)
    {
        base.SetPanelAlpha(alpha);
        if (_cachedTachometerOverlayMaterial != null)
        {
            // The cover is drawn by a renderer and not a sprite, so it takes the colour that the
            // base method has just given the sprites.
            _cachedTachometerOverlayMaterial.Color = _fadeSprites[0].Color;
        }
    }

    public void StartBlinking(bool isBlinking)
    {
        if (isBlinking)
        {
            // Passes the default delay again, because a rev changes the timer's StartTime.
            _tachometerLightTimer.Start(TACHOMETER_LIGHT_DEFAULT_BLINK_DELAY);
        }
        else
        {
            _tachometerLightTimer.Stop();
        }
    }

    public void DoPayoffAnimation()
    {
        StartBlinking(true);
        var uncovered = OverlayAngles(_highestUnlockedMeterZone + 1);
        // The shake and the turn take 1.5 seconds each, so the rev starts at 3 seconds and ends at
        // 6.5: one second up, half a second of sparks, two seconds down.
        var sequence = NewSequence()
            .Append(Shake().OnComplete(static () => PlaySound("ZVL2_PO_BoostStart", DELAY_SFX_DURATION)))
            .Append(_tachometerOverlay.TurnLocalTo(uncovered, ROTATE_DURATION).SetEase(Ease.InBounce));
        InsertLightning(
            AppendRev(sequence, _needleDial.RatioCap, SetNeedleRatio),
            "ZVL2_Accel_Upgrade_Lightning_Update",
            LIGHTNING_WAVE_MOVEMENT_DURATION,
            LIGHTNING_NOVA_INSERT_TIME
        );
    }

    /// <summary>The needle stops at its cap; gears and light follow the whole ratio.</summary>
    private void SetNeedleRatio(float ratio)
    {
        _needleDial.UpdateNeedleRatio(ratio);
        // With a cap of 0.6 the ratio climbs to 0.6, then starts its fall from 1, so the gears run
        // fastest just after the sparks. At 0 they stand still.
        _tachometerAnimation.SetSpeed(TACHOMETER_ANIMATION_NAME, ratio * RATIO_SPEED_GEAR_ROTATION_MULTIPLIER);
        // The delay between blinks shrinks from 0.55 seconds at ratio 0 to 0.05 at ratio 1. Ratios
        // above 1.1 would make it negative.
        _tachometerLightTimer.StartTime = TACHOMETER_LIGHT_DEFAULT_BLINK_DELAY - 0.5f * ratio;
    }

    private void Blink()
    {
        _tachometerLight.SceneObject.SetActive(!_tachometerLight.SceneObject.IsActiveSelf);
        _tachometerLightTimer.Restart();
    }

    private void ClipOverlay()
    {
        if (_cachedTachometerOverlayMaterial != null)
        {
            _cachedTachometerOverlayMaterial.SetFloat(OVERLAY_SHADER_TOP_NAME, _shaderTopAnchor.Position.Y);
            _cachedTachometerOverlayMaterial.SetFloat(OVERLAY_SHADER_BOTTOM_NAME, _shaderBottomAnchor.Position.Y);
        }
    }

    /// <summary>
    /// A meter with a single zone has -1 as its highest open zone. That is read as zone 0, so the
    /// cover starts and ends at the same angle.
    /// </summary>
    private Vector3 OverlayAngles(int zone) => new(0, 0, _meterZones[Math.Max(zone, 0)]._maxRotation);

    /// <summary>The part of the meter that one level of starting speed opens.</summary>
    [Serializable]
    public sealed class MeterZone
    {
        public Transform ZoneStartAnchor = null!;
        public Transform ZoneEndAnchor = null!;

        /// <summary>The overlay's angle about z that uncovers the zone.</summary>
        internal float _maxRotation;
    }
}

/*
 * Shows the time left in a boost by moving one clip edge of a material that the colour sprites
 * share. SetupMeter comes first: it picks the unlocked zones, places the far end and creates the
 * material. StartMeter then refills the meter, fades it in and starts the draining tween, which
 * PauseMeter and ResumeMeter hold and continue. HideMeter fades the meter out, while StopMeter
 * hides it at once. Draining and fading run as separate tweens, so either can be stopped without
 * the other.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants.ShaderRelated;

namespace Zipvale.Game;

/// <summary>A column, or a row, that drains while a boost lasts. Each level of the boost makes it longer.</summary>
public class BoostMeter : Component
{
    private const float FADE_DURATION = 0.5f;
    private const int BASE_METER_ZONES = 1;

    internal List<MeterZone> _meterZones = [];

    /// <summary>Moves to the far end of the highest unlocked zone.</summary>
    internal Transform _meterEndContainer = null!;

    /// <summary>The end of the meter towards which it drains.</summary>
    internal Transform _meterEdgeContainer = null!;
    internal Transform _meterLeftWidthAnchor = null!;
    internal Transform _meterRightWidthAnchor = null!;

    /// <summary>All sprites that are faded, shown and hidden.</summary>
    internal List<TavroSprite> _sprites = [];

    /// <summary>The sprites that are clipped as the meter drains.</summary>
    internal List<TavroSprite> _colorSprites = [];
    internal TavroSprite _boostIcon = null!;
    internal bool _isVertical = true;

    private Tween? _boostTweener;
    private Tween? _fadeSequence;
    private MeterZone? _highestUnlockedMeterZone;
    /// <summary>
    /// Unset until SetupMeter has run, which is why its users check it first. This component owns
    /// it and destroys it in OnDestroyed.
    /// </summary>
    private Material _meterColorSharedMaterialCopy = null!;
    private bool _hasBoostIcon = true;

    public void Init()
    {
        SetEnabled(false);
        FadeVisual(0, snap: true);
    }

    public void SetupMeter(int boostStat, GameEnums.eTrainIDs trainId)
    {
        GenericFunctions.SetBoostIcon(GameConstants.TRAIN_IDS_TO_BOOST_TYPE[trainId], _boostIcon);
        // Read straight after SetBoostIcon, because SetEnabled later changes the same active flag.
        // It keeps SetEnabled from showing an icon that was switched off here.
        _hasBoostIcon = _boostIcon.SceneObject.IsActiveSelf;
        var unlocked = boostStat + BASE_METER_ZONES;
        for (var i = 0; i < _meterZones.Count; i++)
        {
            _meterZones[i]._containerSprite.SceneObject.SetActive(i < unlocked);
        }

        // With four zones, a boostStat of 2 unlocks three and picks index 2; a boostStat of 9 is
        // clamped to index 3. The list must not be empty, or Clamp throws because its minimum
        // exceeds its maximum.
        _highestUnlockedMeterZone = _meterZones[Math.Clamp(unlocked, 1, _meterZones.Count) - 1];
        using var size = Transform.AtFullSize();
        _meterEndContainer.Position = _highestUnlockedMeterZone._zoneLimit.Position;
        // All colour sprites get the same material, so a single tween on it drains them together.
        _colorSprites[0].MeshRenderer!.OwnMaterial(ref _meterColorSharedMaterialCopy);
        foreach (var sprite in _colorSprites)
        {
            sprite.MeshRenderer!.SharedMaterial = _meterColorSharedMaterialCopy;
        }
    }

    /// <summary>Fills the meter.</summary>
    public void Reset()
    {
        // The old tween must end before Clip runs below, or it could overwrite the refilled value.
        _boostTweener?.Kill(complete: true);
        _boostTweener = null;
        if (_meterColorSharedMaterialCopy.OrNull() is not { } material)
        {
            return;
        }

        using var size = Transform.AtFullSize();
        var (end, edge) = (_meterEndContainer.Position, _meterEdgeContainer.Position);
        Clip(material, _isVertical, end, edge);
        RefreshWidth();
    }

    /// <summary>
    /// Clips the colour to the meter's edges again. The clipping is in world space, so it does not move with the meter.
    /// </summary>
    public void RefreshWidth()
    {
        if (_meterColorSharedMaterialCopy.OrNull() is { } material)
        {
            using var size = Transform.AtFullSize();
            // The negated flag selects the axis across the drain, so this leaves a running drain
            // tween's value alone.
            Clip(material, !_isVertical, _meterLeftWidthAnchor.Position, _meterRightWidthAnchor.Position);
        }
    }

    protected override void OnDestroyed()
    {
        _boostTweener?.Kill();
        _fadeSequence?.Kill();
        Destroy(_meterColorSharedMaterialCopy);
        _highestUnlockedMeterZone = null;
    }

    public void StartMeter(float duration)
    {
        Reset();
        SetEnabled(true);
        FadeVisual(1, snap: false);
        using var size = Transform.AtFullSize();
        var edge = _meterEdgeContainer.Position;
        // Only the far edge moves, until it meets the fixed one. In a vertical meter with its end
        // at Y 5 and its edge at Y 1, the top clip runs from 5 to 1, where nothing is left between
        // them.
        var (clip, empty) = _isVertical
            ? (CLIP_ALPHA_POSITION_TOP_VERTICAL, edge.Y)
            : (CLIP_ALPHA_POSITION_TOP_HORIZONTAL, edge.X);
        _boostTweener = _meterColorSharedMaterialCopy.OrNull()?.FloatTo(clip, empty, duration);
    }

    public void PauseMeter() => _boostTweener?.Pause();

    public void ResumeMeter() => _boostTweener?.Play();

    /// <summary>Called when the boost has ended.</summary>
    public void HideMeter()
    {
        if (_boostTweener is not null)
        {
            // Killed without completing, so the colour keeps its current level while it fades out.
            _boostTweener.Kill();
            FadeVisual(0, snap: false);
        }
    }

    /// <summary>Called when the race has ended.</summary>
    public void StopMeter()
    {
        Init();
        _boostTweener?.Kill(complete: true);
        // With the field cleared, a later HideMeter does nothing instead of starting another fade.
        _boostTweener = null;
    }

    public void SetEnabled(bool enabled)
    {
        foreach (var sprite in _sprites)
        {
            sprite.SceneObject.SetActive(enabled && (_hasBoostIcon || sprite != _boostIcon));
        }
    }

    public void FadeVisual(float targetAlpha, bool snap)
    {
        _fadeSequence?.Kill(complete: true);
        if (snap)
        {
            SetAlpha(targetAlpha);
        }
        else
        {
            // SetAlpha gives all sprites the same alpha, so the first one supplies the starting
            // value for all.
            _fadeSequence = Tweens.Float(_sprites[0].Alpha, targetAlpha, FADE_DURATION, SetAlpha, this);
        }
    }

    /// <summary>
    /// For a row, top and bottom stand for the two X limits.
    /// </summary>
    private static void Clip(Material material, bool isAlongY, Vector3 top, Vector3 bottom)
    {
        if (isAlongY)
        {
            material.SetFloat(CLIP_ALPHA_POSITION_TOP_VERTICAL, top.Y);
            material.SetFloat(CLIP_ALPHA_POSITION_BOTTOM_VERTICAL, bottom.Y);
        }
        else
        {
            material.SetFloat(CLIP_ALPHA_POSITION_TOP_HORIZONTAL, top.X);
            material.SetFloat(CLIP_ALPHA_POSITION_BOTTOM_HORIZONTAL, bottom.X);
        }
    }

    private void SetAlpha(float alpha)
    {
        foreach (var sprite in _sprites)
        {
            sprite.Alpha = alpha;
        }

        // The shared material carries its own alpha, so it is set along with the sprites.
        _meterColorSharedMaterialCopy.OrNull()?.SetAlpha(alpha);
    }

    [Serializable]
    public sealed class MeterZone
    {
        internal Transform _containerSprite = null!;

        /// <summary>The far end of the zone.</summary>
        internal Transform _zoneLimit = null!;
    }
}

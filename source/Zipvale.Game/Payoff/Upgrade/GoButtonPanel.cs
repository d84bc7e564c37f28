/*
 * Plays the opening of one dial zone in two steps. Init shows the state before the upgrade, and
 * DoUpgradeSequence shakes the panel and removes the cover, after which Rev raises the level and
 * swings the needle. All work from _maxAccelStat, so Init must come first.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Celebrates an acceleration upgrade: the cover flies off the next zone of the go button's dial.</summary>
public class GoButtonPanel : DialUpgradePanel
{
    public const string ICON_BUTTON_LVL_TEMPLATE = "LV{0}";
    public const float END_RATIO_ROTATION = 154;
    public const float HIDE_NOTCH_FADE_DURATION = 0.5f;
    public const float LIGHTNING_WAVE_MOVEMENT_DURATION = 0.75f;
    public const float LIGHTNING_NOVA_INSERT_TIME = 1;

    internal List<GoButtonPanelZone> _goMeterZones = [];
    internal DialController _dial = null!;
    internal TavroSprite _buttonIconSprite = null!;
    internal ParticleEmitter _starBurstParticles = null!;

    /// <summary>The zone below the new one.</summary>
    private int _maxAccelStat;

    /// <param name="maxAccelStat">The train's acceleration before the upgrade.</param>
    public void Init(int maxAccelStat)
    {
        // With four zones, a stat of 1 opens zone 2, and a stat of 3 is held at 2, so zone 3 opens
        // again.
        _maxAccelStat = HighestOpenZone(maxAccelStat, _goMeterZones.Count);
        ShowLevel(_maxAccelStat + 1);
        // The dial is measured from world positions, which depend on the panel's scale, so full
        // size is held until this method returns.
        using var size = Transform.AtFullSize();
        _dial.Init(_goMeterZones[0].ZoneStartAnchor.Position, START_RATIO_ROTATION, END_RATIO_ROTATION);
        _dial.RatioCap = _dial.CalculateRatioCap(_goMeterZones[_maxAccelStat + 1].ZoneEndAnchor);
        for (var i = 0; i <= _maxAccelStat; i++)
        {
            _goMeterZones[i].NotchToHide.SceneObject.SetActive(false);
        }

        SetPanelAlpha(0);
    }

    public void DoUpgradeSequence()
    {
        // Finishes a running fade at its target instead of freezing the panel half transparent.
        KillFade(complete: true);
        PlaySound("ZVL2_PO_TSShake");
        var zone = _goMeterZones[_maxAccelStat + 1];
        var notch = zone.NotchToHide;
        var sequence = NewSequence()
            .Append(Shake().OnComplete(static () => PlaySound("ZVL2_PO_TSPeiceOff")))
            .Append(
                notch
                    .Transform.MoveTo(zone.NotchDisappearToAnchor.Transform.Position, HIDE_NOTCH_FADE_DURATION)
                    .SetEase(Ease.Linear)
            )
            .Join(
                Tweens
                    .Float(1, 0, HIDE_NOTCH_FADE_DURATION, alpha => notch.Alpha = alpha)
                    .SetEase(Ease.Linear)
                    .OnComplete(Rev)
            );
        // Inserted at fixed times from the start, so the lightning strikes during the 1.5-second
        // shake although it is added last.
        InsertLightning(
            sequence,
            "ZVL2_StartSpeed_Upgrade_Lightning_Update",
            LIGHTNING_WAVE_MOVEMENT_DURATION,
            LIGHTNING_NOVA_INSERT_TIME
        );
    }

    private void Rev()
    {
        PlaySound("ZVL2_PO_ButtonSparkles");
        _starBurstParticles.Play();
        ShowLevel(_maxAccelStat + 2);
        // Replaces the sequence that called this method, which has nothing left to play. The
        // velocity is scaled by the cap, so 1 puts the needle at the end of the new zone, and 0.5
        // halfway to the cap.
        AppendRev(NewSequence(), 1, velocity => _dial.UpdateNeedleRatio(_dial.RatioCap * Math.Clamp(velocity, 0, 1)));
    }

    private void ShowLevel(int level) => _buttonIconSprite.SwitchSprite(string.Format(ICON_BUTTON_LVL_TEMPLATE, level));

    /// <summary>The part of the dial that one level of acceleration opens.</summary>
    [Serializable]
    public sealed class GoButtonPanelZone
    {
        public Transform ZoneStartAnchor = null!;
        public Transform ZoneEndAnchor = null!;
        public TavroSprite NotchToHide = null!;
        public SceneObject NotchDisappearToAnchor = null!;
    }
}

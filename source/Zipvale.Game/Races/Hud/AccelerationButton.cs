using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The dial round the go button: a needle for the speed, and a zone for each level that the train has reached.</summary>
public class AccelerationButton : Component
{
    private const string ICON_BUTTON_LVL_TEMPLATE = "LV{0}";
    private const float START_RATIO_ROTATION = 0;
    private const float END_RATIO_ROTATION = 154;

    /// <summary>One for each level of acceleration.</summary>
    internal List<GoMeterZone> _goMeterZones = [];
    internal DialController? _dial;
    internal TavroSprite _buttonIconSprite = null!;

    private int _maxAccelStat;

    public void Init(int maxAccelStat)
    {
        _maxAccelStat = maxAccelStat;
        _buttonIconSprite.SwitchSprite(string.Format(ICON_BUTTON_LVL_TEMPLATE, _maxAccelStat + 1));
        var zone = _goMeterZones[Math.Clamp(_maxAccelStat, 0, _goMeterZones.Count - 1)];
        if (_dial != null)
        {
            using var size = Transform.AtFullSize();
            _dial.Init(_goMeterZones[0].ZoneStartAnchor.Position, START_RATIO_ROTATION, END_RATIO_ROTATION);
            _dial.RatioCap = _dial.CalculateRatioCap(zone.ZoneEndAnchor);
        }

        foreach (var notch in zone.NotchesToHide)
        {
            notch.SetActive(false);
        }
    }

    /// <summary>Turns the needle. A ratio of 1 is the end of the last zone that the train has unlocked.</summary>
    public void UpdateVelocity(float ratio)
    {
        if (_dial != null)
        {
            _dial.UpdateNeedleRatio(_dial.RatioCap * Math.Clamp(ratio, 0, 1));
        }
    }

    public void Reset() => UpdateVelocity(0);

    [Serializable]
    public sealed class GoMeterZone
    {
        public Transform ZoneStartAnchor = null!;
        public Transform ZoneEndAnchor = null!;

        /// <summary>The locks that are hidden when this is the last unlocked zone.</summary>
        public List<SceneObject> NotchesToHide = [];
    }
}

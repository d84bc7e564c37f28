using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The dial round the go button: a needle for the speed, and a zone for each level that the train has reached.</summary>
public class AccelerationButton : Component
{
    private const string ICON_BUTTON_LVL_TEMPLATE = "LV{0}";

    /// <summary>Degrees from the beginning of the first zone to the end of the last.</summary>
    private const float Range = 154;

    internal Transform _needleAnchor = null!;
    internal TavroSprite _buttonIconSprite = null!;
    internal List<SceneObject> _zones = [];

    private float _ratioCap = 1;

    public void Init(int maxAccelStat)
    {
        _buttonIconSprite.SwitchSprite(string.Format(ICON_BUTTON_LVL_TEMPLATE, maxAccelStat + 1));
        _ratioCap = (maxAccelStat + 1f) / _zones.Count;
        for (var i = 0; i < _zones.Count; i++)
        {
            _zones[i].SetActive(i <= maxAccelStat);
        }

        UpdateVelocity(0);
    }

    /// <summary>Full speed points at the end of the last zone that the train has.</summary>
    public void UpdateVelocity(float ratio) =>
        _needleAnchor.LocalRotation = Rotations.About(
            Vector3.UnitZ,
            Range * (0.5f - Math.Clamp(ratio, 0, 1) * _ratioCap)
        );
}

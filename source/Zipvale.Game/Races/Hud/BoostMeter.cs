using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>A column that drains while a boost lasts. Each level of the boost makes it higher.</summary>
public class BoostMeter : Component
{
    private const int BASE_METER_ZONES = 1;
    private const float HeadHeight = 70;

    internal SceneObject _visual = null!;

    /// <summary>From the bottom to the top.</summary>
    internal List<TavroSprite> _meterZones = [];

    /// <summary>What each zone lies on.</summary>
    internal List<SceneObject> _zonePlates = [];

    /// <summary>Sits on the highest zone.</summary>
    internal Transform _head = null!;
    internal TavroSprite _boostIcon = null!;

    private Tween? _boostTweener;
    private int _zoneCount = BASE_METER_ZONES;

    public void SetupMeter(int boostStat, GameEnums.eTrainIDs trainId)
    {
        _zoneCount = Math.Clamp(boostStat + BASE_METER_ZONES, 1, _meterZones.Count);
        _boostIcon.SwitchSprite(GameConstants.BOOST_TYPE_ASSET_NAME[GameConstants.TRAIN_IDS_TO_BOOST_TYPE[trainId]]);
        for (var i = 0; i < _zonePlates.Count; i++)
        {
            _zonePlates[i].SetActive(i < _zoneCount);
        }

        var top = _zonePlates[_zoneCount - 1].Transform.LocalPosition.Y + HeadHeight;
        _head.LocalPosition = _head.LocalPosition with { Y = top };
        HideMeter();
    }

    public void StartMeter(float duration)
    {
        _boostTweener?.Kill();
        _visual.SetActive(true);
        _boostTweener = Tweens.Float(1, 0, duration, Fill, this).SetEase(Ease.Linear);
    }

    public void HideMeter()
    {
        _boostTweener?.Kill();
        _boostTweener = null;
        _visual.SetActive(false);
    }

    private void Fill(float ratio)
    {
        for (var i = 0; i < _meterZones.Count; i++)
        {
            var level = Math.Clamp(ratio * _zoneCount - i, 0, 1);
            _meterZones[i].Transform.LocalScale = new Vector3(1, level, 1);
        }
    }
}

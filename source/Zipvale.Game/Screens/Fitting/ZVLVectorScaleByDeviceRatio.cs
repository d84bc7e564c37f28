using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// Like <see cref="ZVLScaleByDeviceRatio"/>, but with every scale given per axis. Kept for other games.
/// </summary>
public sealed class ZVLVectorScaleByDeviceRatio : Component
{
    internal List<ScaleByRatio> _scaleByRatios = [];

    public Vector3 GetRatioScale(eScreenRatio screenRatio) =>
        _scaleByRatios.Find(entry => entry.ScreenRatio == screenRatio)?.Scale ?? Transform.LocalScale;

    protected override void OnCreate()
    {
        base.OnCreate();
        Transform.LocalScale = GetRatioScale(GenericFunctions.ScreenRatio);
    }

    [Serializable]
    public sealed class ScaleByRatio
    {
        public eScreenRatio ScreenRatio = eScreenRatio.iPad_4_3;
        public Vector3 Scale;
    }
}

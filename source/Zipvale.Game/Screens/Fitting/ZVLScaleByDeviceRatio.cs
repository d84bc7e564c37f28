using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// At its creation, sets the object's scale to the one listed for the screen's shape, if any. Kept for other games.
/// </summary>
public sealed class ZVLScaleByDeviceRatio : Component
{
    internal List<ScaleByRatio> _scaleByRatios = [];

    public Vector3 GetRatioScale(eScreenRatio screenRatio) =>
        _scaleByRatios.Find(entry => entry.ScreenRatio == screenRatio) switch
        {
            null => Transform.LocalScale,
            { UseThreeVectorScale: true } entry => entry.ThreeVectorScale,
            var entry => new Vector3(entry.Scale),
        };

    protected override void OnCreate()
    {
        base.OnCreate();
        Transform.LocalScale = GetRatioScale(GenericFunctions.ScreenRatio);
    }

    [Serializable]
    public sealed class ScaleByRatio
    {
        public eScreenRatio ScreenRatio = eScreenRatio.iPad_4_3;
        public float Scale;
        public bool UseThreeVectorScale;
        public Vector3 ThreeVectorScale = Vector3.One;
    }
}

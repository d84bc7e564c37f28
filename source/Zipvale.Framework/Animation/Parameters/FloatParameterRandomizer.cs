using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Sets a float parameter to a random value within a range, both ends included. Kept for other games.
/// </summary>
public sealed class FloatParameterRandomizer : AnimatorModifier
{
    internal AnimatorParameter _parameter = new();
    internal float _minValue;
    internal float _maxValue;

    public override void Apply(Animator animator) =>
        Require(animator).SetFloat(_parameter, Dice.Range(_minValue, _maxValue));
}

using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Sets an integer parameter to a random value within a range, both ends included.</summary>
public sealed class IntParameterRandomizer : AnimatorModifier
{
    internal AnimatorParameter _parameter = new();
    internal int _minValue;
    internal int _maxValue;

    public override void Apply(Animator animator) =>
        Require(animator).SetInteger(_parameter, Dice.Range(_minValue, _maxValue + 1));
}

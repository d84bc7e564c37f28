using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Gives a float parameter a random value between two others, both included.</summary>
public sealed class FloatParameterRandomizer : AnimatorModifier
{
    internal AnimatorParameter _parameter = new();
    internal float _minValue;
    internal float _maxValue;

    public override void Apply(Animator animator) =>
        Require(animator).SetFloat(_parameter, Dice.Range(_minValue, _maxValue));
}

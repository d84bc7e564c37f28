using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Clears one trigger, or all of them.</summary>
public sealed class ResetTriggerModifier : AnimatorModifier
{
    internal bool _resetAllTriggers;
    internal AnimatorParameter _parameterToReset = new();

    public override void Apply(Animator animator)
    {
        var parameters = Require(animator).Parameters;
        if (_parameterToReset.Name.Length > 0)
        {
            animator.ResetTrigger(_parameterToReset);
        }

        for (var i = 0; _resetAllTriggers && i < parameters.Count; i++)
        {
            if (parameters[i].Type == AnimatorParameterType.Trigger)
            {
                animator.ResetTrigger(parameters[i].Name);
            }
        }
    }
}

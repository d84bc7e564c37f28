/*
 * Decides whether a released button acts at once, after an age gate, or not at all.
 * OnButtonReleased asks ArePreconditionsSatisfied, then either calls OnAgeGateSuccess directly or
 * shows a gate whose events lead to the three OnAgeGate hooks. The hooks are empty here, and
 * subclasses override them to do the work.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Base class of the buttons that lead out of the game. Releasing such a button checks the preconditions, and then
/// shows an age gate.
/// </summary>
public class AgeGateButtonEffect : TUIButtonEffect, ISettingsConfigurable
{
    internal string _ageGateFlowAction = AgeGateBuilder.DefaultFlowAction;
    internal AgeGateChallengeType _challengeType;
    internal bool _showLeavingAgeGate = true;
    internal bool _useAgeGate = true;

    public virtual SettingsConfiguration? Configuration
    {
        get;
        set
        {
            // Null is ignored, so the earlier configuration and flow action remain.
            if (value != null)
            {
                (field, _ageGateFlowAction) = (value, value.AgeGateFlowAction);
            }
        }
    }

    protected override void OnButtonReleased(ITUIButton button)
    {
        base.OnButtonReleased(button);
        if (!ArePreconditionsSatisfied())
        {
            return;
        }

        // Takes the same path as a passed gate, so a subclass needs only one success hook for both
        // cases.
        if (!_useAgeGate)
        {
            OnAgeGateSuccess();
            return;
        }

        var gate = new AgeGateBuilder
        {
            FlowAction = _ageGateFlowAction,
            ChallengeType = _challengeType,
            ShowLeavingAgeGate = _showLeavingAgeGate,
        };
        gate.Cancelled += OnAgeGateCancellation;
        gate.Failed += OnAgeGateFailure;
        gate.Succeeded += OnAgeGateSuccess;
        gate.ShowAgeGate();
    }

    protected override void OnConfigurationUpdated(TavroUIConfiguration? config)
    {
        base.OnConfigurationUpdated(config);
        // Changes something only if there is an entry for this ConfigID. An empty FlowAction keeps
        // the current one, and the flag is passed by reference so that the entry can overwrite it.
        if (config.OrNull()?.ButtonEffectsSettings.GetValueOrDefault(ConfigID) is { } settings)
        {
            _ageGateFlowAction = settings.FlowAction.Length > 0 ? settings.FlowAction : _ageGateFlowAction;
            settings.UseAgeGate(ref _useAgeGate);
        }
    }

    /// <summary>Returns whether the device is online; if not, a dialog says so.</summary>
    protected static bool IsOnline() => NetworkReachabilityDialog.EvaluateConnectivity(null, null);

    protected virtual bool ArePreconditionsSatisfied() => true;

    protected virtual void OnAgeGateCancellation() { }

    protected virtual void OnAgeGateFailure() { }

    protected virtual void OnAgeGateSuccess() { }
}

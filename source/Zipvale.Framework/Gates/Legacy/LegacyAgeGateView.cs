using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A gate of sprite buttons and text meshes, with one fixed kind of challenge. It adds its own <see cref="AgeGate"/>.
/// </summary>
public abstract class LegacyAgeGateView : AgeGateView
{
    internal UIButton? CloseButton;
    internal UIButton? FullScreenCloseButton;
    internal SceneObject? LeavingNote;

    /// <summary>The number of wrong answers at which the gate fails, unless the request sets one.</summary>
    internal int NumberOfFailsAllowed = 1;

    protected override void OnCreate()
    {
        AgeGate = AddComponent<AgeGate>();
        UI = AddComponent<LegacyAgeGateViewUi>(ui =>
            (ui._closeButton, ui._fullScreenCloseButton, ui._leavingAppDisclaimerText) = (
                CloseButton,
                FullScreenCloseButton,
                LeavingNote
            )
        );
        base.OnCreate();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        AgeGate.ResultReceived += OnAgeGateResultReceived;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        AgeGate.ResultReceived -= OnAgeGateResultReceived;
    }

    protected abstract AgeGateChallengeType GetChallengeType();

    protected sealed override AgeGateChallengeType DetermineAgeGateType() => GetChallengeType();

    protected override void ConfigureChallenge() => AgeGate.MaxRetryCount = NumberOfFailsAllowed;

    protected virtual void OnCancelled() { }

    protected virtual void OnFailed() { }

    protected virtual void OnSuccess() { }

    private void OnAgeGateResultReceived(AgeGateChallengeResult result)
    {
        switch (result)
        {
            case AgeGateChallengeResult.Cancelled:
                OnCancelled();
                break;
            case AgeGateChallengeResult.Failed:
                OnFailed();
                break;
            case AgeGateChallengeResult.Success:
                OnSuccess();
                break;
        }
    }
}

namespace Zipvale.Framework;

/// <summary>Shows and hides the parts of the gate's screen that a challenge needs.</summary>
public interface IAgeGateChallengeUI
{
    AgeGateViewUi? UI { get; set; }

    void DisableUI();

    void EnableUI();
}

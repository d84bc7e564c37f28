namespace Zipvale.Framework;

/// <summary>Notified of what happens at one gate.</summary>
public interface IAgeGateChallengeObserver
{
    void OnChallengeAttempted(AgeGate subject, string input);

    /// <summary>Called once for each question.</summary>
    void OnChallengePresented(AgeGate subject);

    void OnChallengeResponseReceived(AgeGate subject, AgeGateChallengeResponse response);
}

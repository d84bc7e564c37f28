/*
 * Follows one gate through its questions and sends an event for its opening, for each response and
 * for its end. The attempt count, the last input and the start time link the calls, so they must
 * arrive in the order presented, attempted, response received. Send adds the details that all
 * events share.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Logs what happens at the gate before the legal notice.</summary>
public sealed class LegalAgeGateChallengeObserver : IAgeGateChallengeObserver
{
    public const string ContextID = "Eula";

    /// <summary>
    /// Never reset, so it runs on for as long as the observer is used.
    /// </summary>
    private int _attemptCount;
    private string _attemptInput = "";
    private DateTime _initialChallengeTime;

    /// <summary>The key of the text that the gate shows.</summary>
    public string InstructionKey { get; set; } = "";

    public void OnChallengePresented(AgeGate subject)
    {
        ArgumentNullException.ThrowIfNull(subject);
        _attemptInput = "";
        // A question presented after an attempt is a further round of the same visit: it sends no
        // second opening event and keeps the start time.
        if (_attemptCount == 0)
        {
            _initialChallengeTime = Time.UtcNow;
            Send("OpenMathGate", subject, []);
        }
    }

    public void OnChallengeAttempted(AgeGate subject, string input)
    {
        ArgumentNullException.ThrowIfNull(subject);
        _attemptInput = input;
        _attemptCount++;
    }

    public void OnChallengeResponseReceived(AgeGate subject, AgeGateChallengeResponse response)
    {
        ArgumentNullException.ThrowIfNull(subject);
        Send(
            "AttemptMathGate",
            subject,
            new()
            {
                ["attempt_count"] = $"{_attemptCount}",
                ["attempt_success"] = response == AgeGateChallengeResponse.Success ? "TRUE" : "FALSE",
                ["gate_value_input"] = _attemptInput,
            }
        );
        // Other responses leave the gate open in the log, so only the attempt is sent for them.
        if (response is AgeGateChallengeResponse.Fail or AgeGateChallengeResponse.Success)
        {
            // The duration runs from the first question and is cut to whole seconds: 12.9 becomes
            // "12".
            Send(
                "CloseMathGate",
                subject,
                new()
                {
                    ["close_reason"] = response.ToString(),
                    ["duration"] = $"{(int)(Time.UtcNow - _initialChallengeTime).TotalSeconds}",
                }
            );
        }
    }

    private void Send(string eventName, AgeGate gate, Dictionary<string, string> parameters)
    {
        // Writes into the caller's dictionary, so each call needs its own.
        parameters["gate_type"] = ContextID;
        parameters["gate_value_shown"] = gate.Challenge?.Prompt ?? "";
        parameters["math_type"] = gate.ChallengeType.ToString();
        parameters["text_string_id"] = InstructionKey;
        LegalPopupTelemetry.LogEvent(eventName, parameters);
    }
}

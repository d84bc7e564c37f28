using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Base class of the challenges: counts the attempts and turns each into a response. There is no question before the
/// first <see cref="Reset"/>.
/// </summary>
public abstract class AgeGateChallenge : IAgeGateChallengeUI
{
    public const int DefaultMinAge = 0;
    public const int DefaultMaxAge = 114;

    /// <summary>The option that names a layer, to which the gate's whole screen is moved.</summary>
    public const string ChangeToLayer = "ChangeToLayer";

    private readonly DurationTracker _attemptDurationTracker = new();

    protected AgeGateChallenge(AgeGateViewUi? ui)
    {
        UI = ui;
        _attemptDurationTracker.Begin();
    }

    /// <summary>
    /// The parts of the gate's canvas; null for a <see cref="LegacyAgeGateView"/>, which consists of sprites.
    /// </summary>
    public AgeGateViewUi? UI { get; set; }

    public int AttemptsCount { get; protected set; }

    public int FailedAttemptsCount { get; private set; }

    /// <summary>The number of wrong answers at which the gate fails.</summary>
    public virtual int MaxRetryCount { get; set; } = 2;

    public string? Prompt { get; protected set; }

    public string? Title { get; protected set; } = "";

    public string? TopTitle { get; protected set; }

    public string? MiddleTitle { get; protected set; }

    /// <summary>Seconds for which a verdict is shown; -1 for the default of the <see cref="AgeGate"/>.</summary>
    public float MessageDisplayDelayDuration { get; set; } = -1;

    public virtual bool EnableResetInputButton => false;

    public virtual bool EnableOkButton => false;

    /// <summary>Whether every key press submits the input so far.</summary>
    public virtual bool ChallengeOnButtonPress => true;

    /// <summary>Negative for no limit.</summary>
    public virtual int MaxInputLength => -1;

    public virtual void DisableUI() { }

    public virtual void EnableUI() { }

    public virtual void Attempt(string input, Action<AgeGateChallengeResponse>? onResponse)
    {
        if (!IsComplete(input))
        {
            return;
        }

        AttemptsCount++;
        var response =
            IsValidResponse(input) ? AgeGateChallengeResponse.Success
            : ++FailedAttemptsCount < MaxRetryCount ? AgeGateChallengeResponse.Retry
            : AgeGateChallengeResponse.Fail;
        LogAttemptGateTelemetry(response);
        onResponse?.Invoke(response);
    }

    /// <summary>Chooses a new question.</summary>
    public abstract void Reset();

    public abstract bool IsValidResponse(string input);

    public static void ChangeLayers(Transform transform, string layerName)
    {
        if (Layers.Find(layerName) is >= 0 and var layer)
        {
            transform.SceneObject.SetLayerOfTree(layer);
        }
        else
        {
            Log.Error(
                $"\"{layerName}\" can't be found at the correct position in your list of layers. Please add it at position 31."
            );
        }
    }

    /// <summary>Whether the input counts as an attempt; otherwise the challenge waits for more.</summary>
    protected virtual bool IsComplete(string input) => input.Length > 0;

    protected void ApplyLayer(Dictionary<string, object?>? parameters)
    {
        if (UI != null && parameters?.GetValueOrDefault(ChangeToLayer) is string layer)
        {
            ChangeLayers(UI.Transform, layer);
        }
    }

    protected static void SaveBirthYear(UserInfo userInfo, int year)
    {
        userInfo.BirthYear = year;
        userInfo.Save(SaveManager.Instance);
    }

    protected static int? ParseNumber(string input) =>
        int.TryParse(input, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) ? number : null;

    private void LogAttemptGateTelemetry(AgeGateChallengeResponse response)
    {
        var seconds =
            response == AgeGateChallengeResponse.Retry
                ? _attemptDurationTracker.CurrentTimeElapsed()
                : _attemptDurationTracker.End();
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.Duration, $"{(long)seconds}");
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.Attempts, $"{AttemptsCount}");
        AgeGateTelemetry.AddProperty(
            AgeGateTelemetry.AttemptResult,
            response == AgeGateChallengeResponse.Success ? "Succeed" : "Failed"
        );
        AgeGateTelemetry.AttemptAgeGate();
    }
}

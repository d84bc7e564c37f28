/*
 * Plays gates in the showcase and compares the telemetry recorded meanwhile with the expected
 * parameters. A listener collects events and properties, the helpers of the base class give wrong
 * and right answers, and Values turns the chosen parameters of an event into one string to
 * compare.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.GrownUps;

public sealed class GateAnalyticsTests : GateTest
{
    /// <summary>
    /// A field initializer runs before any constructor body, so the listener is in place before a
    /// test starts the showcase.
    /// </summary>
    private readonly TelemetryListener _analytics = TelemetryListener.Begin();

    [Fact]
    public void APlaceCountsHowOftenItsGateWasPassed()
    {
        StartShowcase("GrownUps");
        // One wrong and one right answer per round: the property for "Cog" must reach 2 after two
        // passes.
        for (var round = 0; round < 2; round++)
        {
            WaitForView("MAIN_MENU");
            new AgeGateBuilder { FlowParameters = { [AgeGateKeys.FiringLocation] = "Cog" } }.ShowAgeGate();
            WaitForView("AGE_GATE");
            TypeWrongAnswer();
            Assert.Equal("Failed 1 Sequence", Values("AttemptGate", "attempt_result", "attempts", "gate_type"));
            // Time has to pass after a wrong answer before the right one is typed.
            Play(1.1f);
            PassGate();
        }

        WaitForView("MAIN_MENU");
        Assert.Contains("Cog.AgeGate.Default.Open", _analytics.Events);
        Assert.Equal("Success Cog 2", Values("AgeGate", "result", "location", "failedAttempts"));
        Assert.Equal("2", _analytics.Properties["Cog_AgeGateSuccess"]);
    }

    [Fact]
    public void TheLegalNoticeReportsItsGateAndItsConfirmation()
    {
        OpenShowcase("Notice", "AGE_GATE");
        Assert.Equal(
            "Eula Multiplication FIRST_MESSAGE_GROWNUP_REQUIRED",
            Values("OpenMathGate", "gate_type", "math_type", "text_string_id")
        );
        TypeWrongAnswer();
        Assert.Equal("1 FALSE", Values("AttemptMathGate", "attempt_count", "attempt_success"));
        // A wrong answer counts as an attempt but must not report the gate as closed.
        Assert.DoesNotContain("CloseMathGate", _analytics.Events);

        Play(1.1f);
        PassGate();
        Assert.Equal("2 TRUE", Values("AttemptMathGate", "attempt_count", "attempt_success"));
        Assert.Equal("Success", Values("CloseMathGate", "close_reason"));

        WaitForView("LEGAL_PROMPT");
        Tap("Panel/Confirm");
        Assert.Equal("0 0", Values("CloseLegalPopup", "nb_eula_tapped", "nb_privacy_tapped"));
        Assert.Contains(LegalPopupTelemetry.Events.ConfirmPressed, _analytics.Events);
    }

    /// <summary>
    /// Joins the values in the order of the keys, so that "1 FALSE" checks two parameters at once.
    /// </summary>
    private string Values(string eventName, params string[] keys) =>
        string.Join(' ', keys.Select(key => _analytics.Events[eventName][key]));
}

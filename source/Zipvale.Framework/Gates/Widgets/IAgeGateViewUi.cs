namespace Zipvale.Framework;

/// <summary>The parts of a gate's screen that a request can switch on or off.</summary>
public interface IAgeGateViewUi
{
    Action? CloseButtonAction { get; set; }

    bool FullScreenCloseButtonEnabled { get; set; }

    bool ShowChallengeMessage { get; set; }

    bool ShowCloseButton { get; set; }

    bool ShowLeavingAppDisclaimer { get; set; }

    bool ShowTitle { get; set; }
}

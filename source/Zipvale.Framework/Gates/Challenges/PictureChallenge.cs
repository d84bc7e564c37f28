/*
 * Holds what the picture challenges share: the buttons in play, the name of the right picture, and
 * an optional image of another app. `EnableUI` swaps the typed-input parts for the pictures and
 * then collects the buttons; `DisableUI` swaps them back. An answer is right when the name from
 * the tapped button equals `RightPicture`, which subclasses set.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A challenge that names one of several pictures. The invisible label of each button holds its picture's name.
/// </summary>
public abstract class PictureChallenge(AgeGateViewUi? ui) : AgeGateChallenge(ui)
{
    // The options of the challenges that also show the picture of another app.
    public const string ImageKey = "IMAGE_SHAPE_GATE";
    public const string MaskKey = "MASK_SHAPE_GATE";
    public const string MessageDelayKey = "MESSAGE_DISPLAY_DELAY_DURATION";

    private Texture? _image;
    private Texture? _mask;

    protected List<TUIButton> ChallengeButtons { get; } = [];

    protected string RightPicture { get; set; } = "";

    public override void EnableUI()
    {
        SetCommonUIActive(true);
        if (UI.OrNull()?.Background.OrNull() is { } panel)
        {
            // Changes only the vertical anchors, to 0.16 and 0.84; the horizontal ones keep their
            // values.
            panel.SetAnchors(panel.AnchorMin with { Y = 0.16f }, panel.AnchorMax with { Y = 0.84f });
        }

        SetupButtons();
    }

    public override void DisableUI() => SetCommonUIActive(false);

    public override bool IsValidResponse(string input) => input == RightPicture;

    /// <summary>
    /// Until a question has set `RightPicture`, no input counts as complete, not even an empty one
    /// that would equal it.
    /// </summary>
    protected override bool IsComplete(string input) => input.Length > 0 && RightPicture.Length > 0;

    /// <summary>Hides the question, the input and the number keys while the pictures are shown.</summary>
    protected virtual void SetCommonUIActive(bool isActive)
    {
        // The flag is inverted: these parts are visible exactly when the pictures are not.
        AgeGateViewUi.Show(
            !isActive,
            UI.OrNull()?.ChallengePromptText,
            UI.OrNull()?.UserInputField,
            UI.OrNull()?.KeypadNumbers,
            UI.OrNull()?.InputLayout
        );
        UI.OrNull()?.TopSectionBackground.OrNull()?.IsEnabled = !isActive;
    }

    protected void SetupButtons()
    {
        // Refills the list, so repeated calls do not duplicate buttons. Without a keypad it ends
        // up empty.
        ChallengeButtons.Clear();
        ChallengeButtons.AddRange(
            (UI.OrNull()?.Keypad.OrNull()?.Buttons ?? []).Where(static button =>
                button != null && button.SceneObject.IsActive
            )
        );
    }

    protected void ReadImageOptions(Dictionary<string, object?>? parameters)
    {
        _image = parameters?.GetValueOrDefault(ImageKey) as Texture;
        _mask = parameters?.GetValueOrDefault(MaskKey) as Texture;
        // -1 stands for a delay that the parameters do not give.
        MessageDisplayDelayDuration = parameters?.GetValue(MessageDelayKey, -1f) ?? -1;
    }

    protected void ShowAppImage(TUIImage? target)
    {
        UI.OrNull()?.TitleBackground.OrNull()?.IsEnabled = false;
        // Without a target or an image the target is left as it is, but the title background is
        // already off.
        if (target == null || _image == null)
        {
            return;
        }

        target.SetTexture(_image);
        target.Material.OrNull()?.SetTexture("_MainTexture", _image);
        if (_mask != null)
        {
            target.Material.OrNull()?.SetTexture("_SrcTex", _mask);
        }

        target.SceneObject.SetActive(true);
    }
}

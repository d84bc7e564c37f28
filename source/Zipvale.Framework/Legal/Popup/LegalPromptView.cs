/*
 * Lays out the dialog that LegalView requests, in its plain or its modern form. OnViewLoaded takes
 * the configuration from the flow parameters, creates the link buttons and sets the logo, and then
 * chooses the form. The plain form shows the inherited message; the modern one shows the rich text
 * and hides the EULA and privacy buttons, whose links that text holds. Without a configuration,
 * only the base dialog is set up.
 */
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The dialog of the legal notice, with its links and the rating board's logo.</summary>
public class LegalPromptView : DialogPromptView
{
    public const string ConfigKey = "LEGAL_CONFIG";

    /// <summary>The flow parameter that marks the plain notice, whose links are buttons.</summary>
    public const string MessageKey = "LEGAL_PROMPT_TEXT";

    internal SceneObject? _linkParent;
    internal Transform? _linkAnchor;
    internal LegalLink? _linkPrefab;
    internal TUIImage? _esrbLogo;

    /// <summary>The modern notice's text, which holds its links.</summary>
    internal TUIText? _tmpText;

    /// <summary>
    /// The button created last for the tag, or null if no link has it. Kept so that the modern form
    /// can hide it.
    /// </summary>
    private SceneObject? _eulaLink;
    private SceneObject? _ppLink;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        if (parameters?.GetValueOrDefault(ConfigKey) is not LegalPopupConfiguration configuration)
        {
            return;
        }

        // Has to come before InitializeTmpTextComponents, which hides buttons that are created
        // here.
        SetupElements(configuration.Links);
        _esrbLogo.OrNull()?.SceneObject.SetActive(configuration.EsrbLogo.Show);
        // The presence of the key decides, not its value.
        if (parameters.ContainsKey(MessageKey))
        {
            ShowRichText(false);
        }
        else if (_tmpText != null)
        {
            if (LegalRequirementsManager.IsUpdateAvailable())
            {
                TavroTelemetry.SetUserProperty(
                    "EULA_NOTICE_DATE",
                    configuration.UpdateNoticeDate().ToString(CultureInfo.CurrentCulture)
                );
            }

            InitializeTmpTextComponents(_tmpText, GetFlowParameterText(parameters, FlowParameterKeys.Text.Message));
            TavroTelemetry.LogEvent("OpenLegalPopup", ignoreWhitelist: true);
        }
    }

    /// <summary>
    /// Only triggers the flow action and does not call the base method.
    /// </summary>
    protected override void OnCloseButtonReleased(ITUIButton button) =>
        DialogBuilder.TriggerFlowAction("CLOSE_LEGAL_PROMPT", null);

    private void SetupElements(IReadOnlyList<LegalPopupConfiguration.PopupItem> items)
    {
        _linkParent.OrNull()?.SetActive(items.Count > 0);
        // Without a prefab no buttons are created, though the parent is still shown if there are
        // links.
        foreach (var item in _linkPrefab != null ? items : [])
        {
            var link = SceneObject.Copy(_linkPrefab!, _linkAnchor);
            link.Name = item.TextKey;
            link.SceneObject.SetActive(true);
            link.Setup(item);
            _ppLink = item.Tag == LegalPopupConfiguration.LinkTag.PrivacyPolicy ? link.SceneObject : _ppLink;
            _eulaLink = item.Tag == LegalPopupConfiguration.LinkTag.Eula ? link.SceneObject : _eulaLink;
        }
    }

    private void InitializeTmpTextComponents(TUIText text, string messageKey)
    {
        ShowRichText(true);
        text.SetLocalizationKey(messageKey);
        // In portrait the upper limit of the font size is doubled, for example from 40 to 80. The
        // new value is written back to the text, so a second call on the same text would double it
        // again.
        if (Screen.Width < Screen.Height)
        {
            text.FontData = text.FontData with { MaxSize = text.FontData.MaxSize * 2 };
        }

        _eulaLink.OrNull()?.SetActive(false);
        _ppLink.OrNull()?.SetActive(false);
    }

    private void ShowRichText(bool isShown)
    {
        // The two texts exclude each other: showing one hides the other, and either may be absent
        // from the scene.
        _message.OrNull()?.SceneObject.SetActive(!isShown);
        _tmpText.OrNull()?.SceneObject.SetActive(isShown);
    }
}

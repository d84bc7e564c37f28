using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Opens a web page. The game also contains the text of the page, and can show it in a dialog instead.
/// </summary>
public abstract class UrlAltPopupButtonEffect : OpenUrlButtonEffect
{
    internal bool IsMessageTextScrollable = true;

    /// <summary>
    /// Whether the button opens the dialog if there is no address. The dialog needs neither internet nor an age gate.
    /// </summary>
    internal bool _fallsBackToPopup;

    protected abstract string Title { get; }

    protected abstract string Text { get; }

    public void OpenAlternatePopup()
    {
        var text = Text.TrimEnd('\n');
        var dialog = new DialogBuilder
        {
            TitleText = Title,
            ScrollMessageText = IsMessageTextScrollable ? text : "",
            MessageText = IsMessageTextScrollable ? "" : text,
        };
        dialog.Cancelled += DialogBuilder.CloseDialog;
        dialog.Confirmed += DialogBuilder.CloseDialog;
        dialog.ShowDialog();
    }

    protected override void OnButtonReleased(ITUIButton button)
    {
        if (_fallsBackToPopup && GetUrl(Configuration, _urlType).Length == 0)
        {
            OpenAlternatePopup();
        }
        else
        {
            base.OnButtonReleased(button);
        }
    }
}

public sealed class PrivacyPolicyButtonEffect : UrlAltPopupButtonEffect
{
    protected override string Title => Configuration.OrNull()?.PrivacyPolicyTitle ?? "";

    protected override string Text => Configuration.OrNull()?.PrivacyPolicy ?? "";
}

public sealed class UserAgreementButtonEffect : UrlAltPopupButtonEffect
{
    protected override string Title => Configuration.OrNull()?.UserAgreementTitle ?? "";

    protected override string Text => Configuration.OrNull()?.UserAgreement ?? "";
}

using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A part of the legal notice that represents one link of the configuration.</summary>
public interface ILegalPopupUIElement
{
    void Setup(LegalPopupConfiguration.PopupItem item);
}

/// <summary>A link as a button.</summary>
public sealed class LegalLink : Component, ILegalPopupUIElement
{
    internal TUIText _text = null!;
    internal OpenLinkButtonEffect _buttonEffect = null!;

    public void Setup(LegalPopupConfiguration.PopupItem item)
    {
        _text.SetLocalizationKey(item.TextKey);
        (_buttonEffect.URL, _buttonEffect.UseAgeGate, _buttonEffect.Tag) = (item.UrlMap.Url, item.UseAgeGate, item.Tag);
    }
}

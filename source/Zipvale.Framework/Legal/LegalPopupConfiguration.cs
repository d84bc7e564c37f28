using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Whether the legal notice shows, in which form, and with which texts and links.</summary>
public sealed class LegalPopupConfiguration : FilterableConfiguration
{
    private const string DefaultModernMessageKey = "LEGAL_POPUP_FIRST_MESSAGE";

    private static readonly ExternalLogo s_defaultLogo = new(Show: true, CanTap: true, Url: "", UseAgeGate: true);

    public enum LinkTag
    {
        Undefined = 0,
        PrivacyPolicy = 1,
        Eula = 2,
    }

    public override string Key => "LegalPopup";

    public bool Enabled { get; private set; }

    public string TitleKey { get; private set; } = "";

    /// <summary>
    /// The text key of the plain notice. Confirming a notice saves this key; a different key makes the notice due
    /// again.
    /// </summary>
    public string MessageKey { get; private set; } = "";

    public string ModernMessageKey { get; private set; } = DefaultModernMessageKey;

    public bool ShowEsrb { get; private set; } = true;

    public bool ShowCloseButton { get; private set; }

    public ExternalLogo EsrbLogo { get; private set; } = s_defaultLogo;

    public IReadOnlyList<PopupItem> Links { get; private set; } = [];

    public bool UseAgeGate { get; private set; } = true;

    public bool LinksUseAgeGate { get; private set; } = true;

    /// <summary>
    /// Whether the modern notice is used. It is shown after a gate, has its links in its text, and is shown again for
    /// every new notice date.
    /// </summary>
    public bool UseNewPopup { get; private set; }

    public Hashtable Update { get; private set; } = [];

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }

        var values = file.Values;
        Enabled = values.GetValue("Enabled", false);
        TitleKey = values["TitleKey"] as string ?? "";
        MessageKey = values["MessageKey"] as string ?? "";
        ModernMessageKey = values["ModernMessageKey"] as string ?? DefaultModernMessageKey;
        ShowEsrb = values.GetValue("ShowESRB", true);
        ShowCloseButton = values.GetValue("ShowCloseButton", false);
        EsrbLogo = ExternalLogo.Parse(values["ESRB"] as string) ?? s_defaultLogo;
        Links = [.. (values["Links"] as ArrayList ?? []).OfType<Hashtable>().Select(PopupItem.Read)];
        UseAgeGate = values.GetValue("UseAgeGate", true);
        LinksUseAgeGate = values.GetValue("LinksUseAgeGate", true);
        UseNewPopup = values.GetValue("UseNewPopup", false);
        Update = values["Update"] as Hashtable ?? [];
    }

    /// <summary>The date from which the notice is shown; a date in the past if it is missing or invalid.</summary>
    public DateTime UpdateNoticeDate() =>
        Update["NoticeDate"] is { } text ? StoredDate.Parse($"{text}") ?? DateTime.MinValue : Time.LocalNow.AddDays(-1);

    public string? GetUpdateMessageKey() => Update["UpdateMessageKey"] as string;

    /// <summary>
    /// The key under which the confirmation of the current notice is saved. It is not empty even without a notice date,
    /// because nothing can be saved under an empty key.
    /// </summary>
    public string GetCurrentUpdateSaveKey() => $"Update-{Update["NoticeDate"]}";

    /// <summary>One link. Its text key is also its id inside the modern notice's text.</summary>
    public sealed record PopupItem(string TextKey, bool UseAgeGate, LinkTag Tag, LocalizedUrl UrlMap)
    {
        internal static PopupItem Read(Hashtable entry) =>
            new(
                entry["Text"] as string ?? "",
                entry.GetValue("UseAgeGate", true),
                entry.GetValue("LinkTag", LinkTag.Undefined),
                new LocalizedUrl(entry["URL"] as Hashtable)
            );
    }
}

/*
 * Shows a text in the current language and remembers what the language replaced, so that the next
 * one starts from the original font and style. Activation runs SetLocalizationKey, which
 * subscribes a localized text to locale changes and calls UpdateLocalization; each change calls
 * that again, and deactivation unsubscribes. Words go through SetValue, which may leave line
 * breaking to AfterFrameUpdate.
 */
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A canvas text that adapts its words, font and style to the language. The style is normal for Chinese, Japanese and
/// Korean, unless another one is set afterwards.
/// </summary>
public class TUIText : CanvasText, ITUIElement
{
    private static readonly string[] s_cjkLanguageCodes = ["zh", "ja", "ko"];

    /// <summary>Empty for a text that is not localized.</summary>
    internal string? _localizationKey = "";
    internal bool _isUppercase;

    // What the current language has replaced. A copy of the text needs to know that, too.
    [Stored]
    private string? _defaultValue;

    [Stored]
    private Font? _previousFont;

    [Stored]
    private FontStyle? _previousStyle;
    private bool _requiresReformating;
    private ILocalizationService? _listenedTo;

    public string? LocalizationKey
    {
        get => _localizationKey;
        set => SetLocalizationKey(value);
    }

    public bool IsLocalized => !string.IsNullOrEmpty(_localizationKey);

    public string Value
    {
        get => GetValue();
        set => SetValue(value);
    }

    public FontStyle FontStyle
    {
        get => GetStyle();
        set => SetStyle(value);
    }

    private static ILocalizationService? Localization => CoreServices.Get<ILocalizationService>();

    protected override void OnCreate()
    {
        base.OnCreate();
        // A copy brings its stored default along, and its Text may already be a translation, so an
        // existing default is kept.
        _defaultValue ??= Text;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        SetLocalizationKey(_localizationKey);
    }

    protected override void AfterFrameUpdate()
    {
        base.AfterFrameUpdate();
        // Formatting waits for the end of the frame update, so several new values in one frame
        // cost one pass.
        if (_requiresReformating)
        {
            _requiresReformating = false;
            TextLineBreakFormatter.FormatText(this);
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        ListenTo(null);
    }

    public void SetLocalizationKey(string? key)
    {
        _localizationKey = key;
        // Passing null also drops an earlier subscription, as when the key is cleared.
        ListenTo(IsLocalized && IsActiveAndEnabled ? Localization : null);
        UpdateLocalization();
    }

    public string GetValue() => Text;

    /// <summary>Zero-width spaces become spaces, or are removed if the language does not use spaces.</summary>
    public void SetValue(string? value)
    {
        if (string.IsNullOrEmpty(value))
        {
            Text = "";
            return;
        }

        var hasNoSpaces =
            Localization?.Locale is { } locale && LocalizedTextUtility.LanguagesThatDontUseSpaces.Contains(locale.ID);
        // Only ever raises the flag, so that a request still waiting for AfterFrameUpdate is not
        // lost.
        _requiresReformating |= hasNoSpaces;
        value = _isUppercase ? value.ToUpper(CultureInfo.CurrentCulture) : value;
        Text = value.Replace(
            LocalizedTextUtility.ZeroWidthSpace,
            hasNoSpaces ? "" : LocalizedTextUtility.Space,
            StringComparison.Ordinal
        );
    }

    public FontStyle GetStyle() => FontData.Style;

    public void SetStyle(FontStyle value)
    {
        if (value != FontData.Style)
        {
            // Forgets the style saved for a Chinese, Japanese or Korean locale; otherwise the next
            // UpdateLocalization would bring it back over the new one.
            _previousStyle = null;
            FontData = FontData with { Style = value };
        }
    }

    public static string? GetLocalizedText(string key, string? defaultValue) =>
        Localization is { } service ? service.GetText(key, defaultValue) : defaultValue;

    public void UpdateLocalization()
    {
        // With no service or an empty translation, the present text stays.
        if (IsLocalized && GetLocalizedText(_localizationKey!, null) is { Length: > 0 } text)
        {
            // A result equal to the key counts as a missing translation and gives way to the
            // default text.
            SetValue(text == _localizationKey ? _defaultValue : text);
        }

        if (Localization is not { } service || !IsActiveAndEnabled)
        {
            return;
        }

        var locale = service.Locale;
        // Starts from the original font, not from the last substitute. If font A was replaced by
        // B, _previousFont is A; a locale without a substitute then puts A back and clears the
        // field.
        var font = _previousFont != null ? _previousFont : Font;
        var substitute = locale is null ? null : service.GetFont(locale, font)?.Font;
        _previousFont = substitute != null && substitute != font ? font : null;
        var style = _previousStyle ?? FontData.Style;
        var isCjk = s_cjkLanguageCodes.Contains(locale?.Language.GetTag());
        // A bold text under "ja" saves Bold here and shows Normal; under "en" the saved Bold is
        // applied again and the field becomes null.
        _previousStyle = isCjk ? style : null;
        FontData = FontData with
        {
            Style = isCjk ? FontStyle.Normal : style,
            Font = substitute != null ? substitute : font,
        };
    }

    private void ListenTo(ILocalizationService? service)
    {
        // Leaves the old service before joining the new one, so that repeated calls do not attach
        // the handler twice.
        _listenedTo?.LocaleUpdated -= OnLocaleUpdated;
        _listenedTo = service;
        service?.LocaleUpdated += OnLocaleUpdated;
    }

    private void OnLocaleUpdated(Locale locale) => UpdateLocalization();
}

using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A row that unfolds to a long text, which follows the language and is laid out only when it is first opened.
/// </summary>
public abstract class TextSection : SettingsSection
{
    internal TUITextContent? _contentDisplay;

    /// <summary>Null once it is shown.</summary>
    protected string? PendingContent { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        _expandable.OrNull()?.OpenStarted += ShowPendingContent;
    }

    protected override void RegisterDelegates() =>
        CoreServices.Get<ILocalizationService>()?.LocaleUpdated += OnLocaleUpdated;

    protected override void UnregisterDelegates() =>
        CoreServices.Get<ILocalizationService>()?.LocaleUpdated -= OnLocaleUpdated;

    protected void ShowPendingContent()
    {
        if (PendingContent is not null && _contentDisplay != null)
        {
            // The display's pools exist only once it has been active.
            _expandable.OrNull()?.SetToggleObjectsActive(true);
            _contentDisplay.Value = PendingContent;
            PendingContent = null;
        }
    }

    private void OnLocaleUpdated(Locale locale)
    {
        if (Configuration != null)
        {
            Initialize(Configuration);
        }

        if (_toggle != null && _toggle.IsOn)
        {
            ShowPendingContent();
        }
    }
}

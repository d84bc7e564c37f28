using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A row that unfolds to a long text. The text follows the game's language, and is laid out only when the row is
/// opened.
/// </summary>
public abstract class TextSection : SettingsSection
{
    internal TUITextContent? _contentDisplay;

    /// <summary>The text that still has to be displayed; null once it is.</summary>
    protected string? PendingContent
    {
        get;
        set
        {
            field = value;
            if (_toggle != null && _toggle.IsOn)
            {
                ShowPendingContent();
            }
        }
    }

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
    }
}

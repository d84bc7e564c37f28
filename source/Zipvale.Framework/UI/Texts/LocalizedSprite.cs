using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Shows the frame whose name has the current language as its suffix, for pictures with words in them.
/// </summary>
public class LocalizedSprite : Component, IDisposable
{
    internal string _spriteBaseName = "";

    /// <summary>The suffix to use when the atlas has no frame for the language.</summary>
    internal string _fallbackLanguage = "";

    private ILocalizationService? _localization;

    [field: NotStored]
    public TavroSprite? Sprite { get; set; }

    public string SpriteBaseName => _spriteBaseName;

    public static string GetLocalizedName(string spriteBaseName, bool useOldLocale) =>
        CoreServices.Get<ILocalizationService>()?.Locale is { } locale
            ? spriteBaseName + (useOldLocale ? XmlContentProvider.GetTavroLocaleID(locale) : locale.ID)
            : spriteBaseName;

    /// <summary>Shows the localized frame for a new base name, or for the current one if null is passed.</summary>
    public void Localize(string? spriteName)
    {
        _spriteBaseName = spriteName ?? _spriteBaseName;
        if (Sprite != null && _spriteBaseName.Length > 0)
        {
            Sprite.SwitchSprite(FrameName(Sprite.AtlasData));
        }
    }

    public virtual void Dispose()
    {
        _localization?.LocaleUpdated -= OnLocaleUpdated;
        _localization = null;
        GC.SuppressFinalize(this);
    }

    public void OnLocaleUpdated(Locale locale) => Localize(null);

    protected override void OnCreate()
    {
        base.OnCreate();
        Sprite = GetComponent<TavroSprite>();
        Localize(null);
        Dispose();
        if (CoreServices.TryGet(out _localization))
        {
            _localization.LocaleUpdated += OnLocaleUpdated;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Dispose();
    }

    private string FrameName(TavroSpriteAtlasData? atlas)
    {
        var name = GetLocalizedName(_spriteBaseName, true);
        if (atlas == null || atlas.Sprites.Contains(name))
        {
            return name;
        }

        name = GetLocalizedName(_spriteBaseName, false);
        return _fallbackLanguage.Length == 0 || atlas.Sprites.Contains(name)
            ? name
            : _spriteBaseName + _fallbackLanguage;
    }
}

using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Sets the font for the current language on its object's text, and makes that text reload.</summary>
public class LocalizedFontText : Component
{
    public Vector3 DefaultObjectScale = Vector3.One;

    private TextMesh? _textMesh;
    private Font? _initialFont;
    private Vector3 _originalPosition;

    /// <summary>Sizes as authored, before any language changes them.</summary>
    private float _characterSize;
    private float _characterSizeMin;

    public void Initialize()
    {
        if (_textMesh != null)
        {
            return;
        }

        _textMesh = GetComponent<TextMesh>();
        if (_textMesh == null)
        {
            return;
        }

        _initialFont = _textMesh.Font;
        _originalPosition = Transform.LocalPosition;
        var bounded = GetComponent<BoundedText>();
        if (bounded != null)
        {
            bounded.Initialize();
            _characterSizeMin = bounded.CharacterSizeMin;
        }

        _characterSize = bounded == null ? _textMesh.CharacterSize : bounded.DefaultCharacterSize;
        UpdateFont();
    }

    /// <summary>
    /// Sets the size for the original font; a substitute font scales it. It is also the smallest size, so a bounded
    /// text no longer shrinks.
    /// </summary>
    public void SetCharacterSize(float characterSize)
    {
        Initialize();
        _characterSize = _characterSizeMin = characterSize;
        UpdateFont();
    }

    public void ForceRefresh()
    {
        Initialize();
        UpdateFont();
        Refresh();
    }

    /// <summary>Reads the text again from the string tables.</summary>
    public void Refresh()
    {
        Initialize();
        GetComponent<LocalizedText>().OrNull()?.RefreshText();
    }

    public void UpdateFont()
    {
        if (_textMesh == null || !CoreServices.TryGet<ILocalizationService>(out var localization))
        {
            return;
        }

        var substitute = localization.Locale is { } locale ? localization.GetFont(locale, _initialFont) : null;
        var font = substitute?.Font;
        var isReplaced = font != null && font != _initialFont;
        _textMesh.Font = isReplaced ? font! : _initialFont!;
        Transform.LocalScale = DefaultObjectScale;
        Transform.LocalPosition = isReplaced ? _originalPosition + substitute!.Offset : _originalPosition;
        SetSize(font == null ? 1 : substitute!.Scale);
    }

    public void OnLocaleUpdated(Locale locale) => ForceRefresh();

    protected override void OnCreate()
    {
        base.OnCreate();
        Initialize();
        if (CoreServices.TryGet<ILocalizationService>(out var localization))
        {
            localization.LocaleUpdated += OnLocaleUpdated;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (CoreServices.TryGet<ILocalizationService>(out var localization))
        {
            localization.LocaleUpdated -= OnLocaleUpdated;
        }
    }

    private void SetSize(float scale)
    {
        _textMesh!.CharacterSize = _characterSize * scale;
        if (GetComponent<BoundedText>() is var bounded && bounded != null)
        {
            bounded.CharacterSizeMin = _characterSizeMin * scale;
            bounded.DefaultCharacterSize = _characterSize * scale;
            bounded.ForceRefresh();
        }
    }
}

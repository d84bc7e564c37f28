using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Sets the font for the current language on its object's text, and makes that text reload.</summary>
public class LocalizedFontText : Component
{
    public Vector3 DefaultObjectScale = Vector3.One;

    private TextMesh? _textMesh;

    // What this component has changed for the current language. A copy of the text needs to know that, too.
    [Stored]
    private Font? _initialFont;

    [Stored]
    private Vector3 _offset;

    [Stored]
    private float _scale = 1;

    [Stored]
    private Vector3? _objectScale;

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

        _initialFont = _initialFont != null ? _initialFont : _textMesh.Font;
        GetComponent<BoundedText>().OrNull()?.Initialize();
        UpdateFont();
    }

    /// <summary>
    /// Sets the size for the original font; a substitute font scales it. It is also the smallest size, so a bounded
    /// text no longer shrinks.
    /// </summary>
    public void SetCharacterSize(float characterSize)
    {
        Initialize();
        SetSizes(characterSize * _scale, characterSize * _scale);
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
        if (_objectScale != DefaultObjectScale)
        {
            _objectScale = Transform.LocalScale = DefaultObjectScale;
        }

        // Apply only the difference, because other code may have moved or resized the text.
        var offset = isReplaced ? substitute!.Offset : Vector3.Zero;
        var scale = font == null ? 1 : substitute!.Scale;
        var change = scale / _scale;
        Transform.LocalPosition += offset - _offset;
        (_offset, _scale) = (offset, scale);
        var bounded = GetComponent<BoundedText>();
        SetSizes(
            change * (bounded == null ? _textMesh.CharacterSize : bounded.DefaultCharacterSize),
            change * (bounded == null ? 0 : bounded.CharacterSizeMin)
        );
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

    private void SetSizes(float size, float smallest)
    {
        if (_textMesh == null)
        {
            return;
        }

        _textMesh.CharacterSize = size;
        if (GetComponent<BoundedText>() is var bounded && bounded != null)
        {
            (bounded.DefaultCharacterSize, bounded.CharacterSizeMin) = (size, smallest);
            bounded.ForceRefresh();
        }
    }
}

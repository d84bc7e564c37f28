/*
 * Splits a text into lines and shows each as a pooled child. SetContent needs OnCreate to have run
 * and the assigned pools to be created; until then it parks the value, and OnActivated and Update
 * try again. Once ready, it releases the old children, takes an image or a text for each line and
 * forces a layout rebuild. While the object is active, LayoutCompleted passes on the layout event
 * of CanvasElementEvents.
 */
using System.Text.RegularExpressions;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Turns a text into children from two pools: a text for each line, and a picture for each line with an image tag.</summary>
public sealed partial class TUITextContent : CanvasBehaviour
{
    internal TextAnchor _textAlignment = TextAnchor.MiddleCenter;
    internal FontData _fontData = FontData.Default;
    internal TUIImagePool? _imagePool;
    internal TUITextPool? _textPool;

    /// <summary>The text that was set before this object or the pools were created.</summary>
    [Stored]
    private string? _firstValue;
    private CanvasElementEvents? _canvasElementEvents;

    public event Action? LayoutCompleted;

    public string? Value
    {
        set => SetContent(value);
    }

    /// <summary>
    /// The tag may stand anywhere in the line: "Hi &lt;img src='a/b.png'/&gt;" matches with src
    /// "a/b.png", and the line then becomes a picture without its "Hi".
    /// </summary>
    [GeneratedRegex("""<img src=['"](?<src>[^'"]*)?['"]\s*/>""", RegexOptions.IgnoreCase)]
    private static partial Regex ImageLine { get; }

    protected override void OnCreate()
    {
        base.OnCreate();
        _canvasElementEvents = SceneObject.GetOrAddComponent<CanvasElementEvents>();
        SetFontData(_fontData);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _canvasElementEvents!.LayoutCompleted += OnLayoutCompleted;
        // Comes after the subscription, so that the layout of a parked value is reported even if
        // it completes at once.
        ShowFirstValue();
    }

    protected override void Update()
    {
        base.Update();
        ShowFirstValue();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _canvasElementEvents!.LayoutCompleted -= OnLayoutCompleted;
    }

    public void SetContent(string? value)
    {
        // A pool that is not assigned does not hold up the content; its kind of child is just left
        // out. An assigned pool must have been created.
        var canShow =
            _canvasElementEvents != null
            && (_imagePool == null || _imagePool.IsCreated)
            && (_textPool == null || _textPool.IsCreated);
        // Clearing the parked value once it can be shown stops Update from building the same
        // content every frame.
        _firstValue = canShow ? null : value;
        if (!canShow)
        {
            return;
        }

        ClearExistingContent();
        // Null or empty only clears the content. "a\n\nb" gives three texts, the middle one empty,
        // so blank lines keep their place.
        foreach (var line in string.IsNullOrEmpty(value) ? [] : value.Split('\n'))
        {
            if (ImageLine.Match(line) is { Success: true } image)
            {
                // If the picture cannot be loaded, the sprite is null and the line adds no child.
                AddChildImage(Transform, LoadSprite(image.Groups["src"].Value));
            }
            else
            {
                AddChildText(Transform, line);
            }
        }

        ForceLayoutRebuild();
    }

    /// <summary>Applies to the texts that the pool creates from now on.</summary>
    public void SetFontData(FontData fontData)
    {
        if (_textPool != null)
        {
            _fontData = fontData;
            // The component's own alignment replaces the one in the given font data, and must do
            // so before the pool receives it.
            ResetFontAlignment();
            _textPool.FontData = _fontData;
        }
    }

    public void ResetFontAlignment() => _fontData = _fontData with { Alignment = _textAlignment };

    /// <param name="filePath">A resource path, with or without the file's extension.</param>
    public static Texture2D? LoadTexture(string? filePath) =>
        string.IsNullOrEmpty(filePath) ? null : Resources.Load<Texture2D>(Path.ChangeExtension(filePath, null));

    /// <summary>
    /// Creates a new sprite on each call, even for a path that was loaded before.
    /// </summary>
    public static Sprite? LoadSprite(string? path) =>
        LoadTexture(path).OrNull() is { } texture ? new Sprite(texture) : null;

    public void AddChildImage(Transform parent, Sprite? sprite)
    {
        if (sprite != null && _imagePool != null)
        {
            var image = Take<TUIImage>(_imagePool, parent);
            (image.Name, image.Sprite) = (sprite.Name, sprite);
        }
    }

    public void AddChildText(Transform parent, string? textValue)
    {
        if (textValue is not null && _textPool != null)
        {
            Take<TUIText>(_textPool, parent).SetValue(textValue);
        }
    }

    public void ClearExistingContent()
    {
        // Inactive children are searched too, so that hidden lines also go back to their pool.
        foreach (var tag in SceneObject.GetComponentsInChildren<SceneObjectPoolTag>(includeInactive: true))
        {
            // The pools can be on or below this object, with their unused objects.
            if (tag.Pool != null && !tag.Pool.Holds(tag.SceneObject))
            {
                tag.Release();
            }
        }
    }

    public void ForceLayoutRebuild() => _canvasElementEvents.OrNull()?.ForceRebuild();

    private static T Take<T>(SceneObjectPool pool, Transform parent)
        where T : Graphic
    {
        var child = pool.Get();
        child.Transform.SetParent(parent, keepWorldPlacement: false);
        // Relies on the pool having added a T when it created the object, so T must match the kind
        // of pool.
        return child.GetComponent<T>()!;
    }

    private void ShowFirstValue()
    {
        // Null means that nothing is parked; an empty string still counts as a value and clears
        // the content.
        if (_firstValue is { } value)
        {
            SetContent(value);
        }
    }

    private void OnLayoutCompleted() => Listeners.Notify(LayoutCompleted);
}

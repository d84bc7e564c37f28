/*
 * Fills a pool with objects that carry one graphic each. OnCreate hooks OnPooledObjectCreated to
 * the pool's creation callback and starts the gradual fill. The callback names each new object and
 * calls AddGraphic, through which the subclass adds an image or a text with the pool's settings.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A pool of objects with one graphic each, which fills itself gradually. Its own object needs a
/// <see cref="RectTransform"/>.
/// </summary>
public abstract class TUIGraphicPool(string instanceName) : SceneObjectPool
{
    internal bool _raycastTarget;
    internal float _fillInterval = 0.1f;
    internal int _fillCount;
    internal string _instanceName = instanceName;

    protected override void OnCreate()
    {
        base.OnCreate();
        ContainerName = GetType().Name;
        // Hooked before the fill starts, or the first objects could come out without a graphic.
        ActionOnCreate += OnPooledObjectCreated;
        TemporalFill(_fillCount, _fillInterval);
    }

    protected abstract Graphic AddGraphic(SceneObject instance);

    private void OnPooledObjectCreated(SceneObject instance)
    {
        instance.Name = _instanceName;
        AddGraphic(instance).IsRaycastTarget = _raycastTarget;
    }
}

public sealed class TUIImagePool() : TUIGraphicPool("Image")
{
    internal bool _preserveAspect = true;

    protected override Graphic AddGraphic(SceneObject instance) =>
        instance.AddComponent<TUIImage>(image => image.PreservesAspect = _preserveAspect);
}

public sealed class TUITextPool() : TUIGraphicPool("Text")
{
    internal Color _color = Color.White;

    /// <summary>
    /// Read when a text is created, so a new value leaves the existing texts as they are.
    /// </summary>
    public FontData FontData { get; set; } = FontData.Default;

    protected override Graphic AddGraphic(SceneObject instance) =>
        instance.AddComponent<TUIText>(text => (text.FontData, text.Color) = (FontData, _color));
}

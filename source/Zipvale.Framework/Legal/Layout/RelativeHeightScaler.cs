using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Keeps the height of its rectangle at a fixed fraction of another rectangle's height.</summary>
public sealed class RelativeHeightScaler : CanvasBehaviour
{
    internal RectTransform? _containerRect;
    internal float _percentOfContainer;

    /// <summary>Sets the fraction to the current ratio of the two heights.</summary>
    public void CacheCurrentValues()
    {
        if (_containerRect != null && _containerRect.SizeDelta.Y != 0)
        {
            _percentOfContainer = RectTransform.SizeDelta.Y / _containerRect.SizeDelta.Y;
        }
    }

    public void Scale()
    {
        if (_containerRect != null)
        {
            RectTransform.SizeDelta = RectTransform.SizeDelta with
            {
                Y = _containerRect.SizeDelta.Y * _percentOfContainer,
            };
        }
    }

    protected override void OnResized() => Scale();
}

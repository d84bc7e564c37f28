using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Reserves the area that a collider covers. It is measured only once, at the first request.</summary>
public class SafeAreaScreenSpaceReservation : Component, IScreenSpaceReservation
{
    internal string _id = "";
    internal Collider? _collider;

    private Rect? _areaRect;

    public Rect Area
    {
        get
        {
            if (_areaRect is null && _collider != null)
            {
                var bounds = _collider.Bounds;
                _areaRect = new Rect(bounds.Min.X, bounds.Min.Y, bounds.Size.X, bounds.Size.Y);
            }

            return _areaRect ?? default;
        }
    }

    public string ID => _id;

    protected override void OnActivated()
    {
        base.OnActivated();
        CoreServices.Get<IUIService>()?.Add(this);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        CoreServices.Get<IUIService>()?.Remove(this);
    }
}

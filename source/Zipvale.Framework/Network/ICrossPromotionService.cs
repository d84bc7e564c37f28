namespace Zipvale.Framework;

/// <summary>Holds the cache of pictures and films that hub, hub button and tray share.</summary>
public interface ICrossPromotionService
{
    ContentProvider? MediaProvider { get; set; }

    void Initialize();
}

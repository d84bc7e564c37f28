namespace Zipvale.Framework;

/// <summary>Holds the cache of pictures that hub, hub button and tray share.</summary>
public interface ICrossPromotionService
{
    ContentProvider? MediaProvider { get; set; }

    void Initialize();
}

public sealed class CrossPromotionService : ICrossPromotionService
{
    public ContentProvider? MediaProvider { get; set; }

    public void Initialize() => MediaProvider ??= new ContentProvider();
}

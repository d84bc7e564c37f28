/*
 * Holds the provider that downloads creatives; Initialize keeps one that is already set.
 */
namespace Zipvale.Framework;

/// <inheritdoc cref="ICrossPromotionService"/>
public sealed class CrossPromotionService : ICrossPromotionService
{
    public ContentProvider? MediaProvider { get; set; }

    public void Initialize() => MediaProvider ??= new ContentProvider();
}

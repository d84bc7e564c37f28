/*
 * Values are separate bits, so several rules can be combined.
 */
namespace Zipvale.Framework;

[Flags]
public enum TavroSpritePackingAlgorithm
{
    BestAreaFit = 1,
    BestLongSideFit = 2,
    BestShortSideFit = 4,
    BottomLeftRule = 8,
}

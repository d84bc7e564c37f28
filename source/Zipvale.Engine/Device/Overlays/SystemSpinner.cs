/*
 * Builds an optional shade, a plate and the ring once, in OnCreate; after that, Update only turns
 * the ring.
 */
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A spinning ring of dots; unaffected by the time scale.</summary>
internal sealed class SystemSpinner : SystemOverlay
{
    /// <summary>
    /// Read once, in OnCreate; a later change has no effect.
    /// </summary>
    internal bool IsShaded;

    private RectTransform _ring = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsShaded)
        {
            AddShade();
        }

        AddPlate(Root, Around(Vector2.Zero, new Vector2(132)), Ink, 22);
        _ring = AddRing(Ink, Sheet);
    }

    protected override void Update()
    {
        base.Update();
        TurnRing(_ring);
    }
}

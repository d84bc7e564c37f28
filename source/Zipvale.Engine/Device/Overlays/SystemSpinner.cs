using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A ring of dots that goes round, also while the game's time stands still.</summary>
internal sealed class SystemSpinner : SystemOverlay
{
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

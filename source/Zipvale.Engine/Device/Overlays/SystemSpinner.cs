using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A ring of dots that goes round, also while the game's time stands still.</summary>
internal sealed class SystemSpinner : SystemOverlay
{
    private const int Dots = 10;
    private const float TurnsASecond = 1.2f;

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
        _ring = AddRect(Root, default);
        for (var i = 0; i < Dots; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Dots);
            AddPlate(
                _ring,
                Around(new Vector2(sin, cos) * 36, new Vector2(16)),
                Color.Lerp(Ink, Sheet, (i + 1f) / Dots),
                8
            );
        }
    }

    protected override void Update()
    {
        base.Update();
        var step = MathF.Floor(Time.UnscaledNow * TurnsASecond % 1 * Dots);
        _ring.LocalEulerAngles = new Vector3(0, 0, -360 * step / Dots);
    }
}

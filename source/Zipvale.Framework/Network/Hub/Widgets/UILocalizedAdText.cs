using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The label that marks the hub as an advertisement. Its background extends to the left to fit the text.
/// </summary>
public sealed class UILocalizedAdText : Component
{
    private const float UnitsPerCharacter = 6;

    internal TUIText _adText = null!;
    internal TUIImage _adTextColorFill = null!;

    private float _rectLength;

    protected override void OnCreate()
    {
        base.OnCreate();
        _rectLength = _adTextColorFill.RectTransform.OffsetMin.X;
    }

    public void UpdateAdText()
    {
        var backing = _adTextColorFill.RectTransform;
        backing.SetOffsets(
            backing.OffsetMin with
            {
                X = _rectLength - _adText.Text.Length * UnitsPerCharacter,
            },
            backing.OffsetMax
        );
    }
}

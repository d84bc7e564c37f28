using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Canvases;

/// <summary>Sinks a key's face onto its slab while the key is pressed, and pales the rim of disabled keys.</summary>
internal sealed class SinkingFace : CanvasBehaviour
{
    internal Selectable _key = null!;
    internal float _depth;
    internal Graphic[] _rims = [];
    internal Color _rimColor;

    protected override void OnCreate()
    {
        base.OnCreate();
        _key.StateChanged += Show;
        Show(_key.State);
    }

    private void Show(ControlState state)
    {
        RectTransform.AnchoredPosition = new Vector2(0, state == ControlState.Pressed ? -_depth : 0);
        foreach (var rim in _rims)
        {
            rim.Color = state == ControlState.Disabled ? Paper.Edge : _rimColor;
        }
    }
}

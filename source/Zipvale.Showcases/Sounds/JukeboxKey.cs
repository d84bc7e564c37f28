using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>A key that plays its sound when a finger lands on it, and dances while the sound plays.</summary>
internal sealed class JukeboxKey : Component
{
    internal JukeboxSound Sound = null!;

    private float _size = 1;

    protected override void Start()
    {
        base.Start();
        GetComponent<UIButton>()!.ButtonDownResponse += () => Sound.Touch();
    }

    protected override void Update()
    {
        base.Update();
        var wanted = Sound.IsHeard ? 1.05f + 0.05f * MathF.Sin(Time.UnscaledNow * 14) : 1;
        _size = Interpolation.Lerp(_size, wanted, Time.UnscaledDeltaTime * 20);
        Transform.LocalScale = new Vector3(_size, _size, 1);
    }
}

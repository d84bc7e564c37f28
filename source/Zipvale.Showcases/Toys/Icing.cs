/*
 * Recolours a shape by giving its DynamicColorRamp a new gradient, and swaps its shader between
 * two kinds. Start finds the ramp and the touch handler on the same object and spreads the first
 * palette; from then on each touch runs Change, which moves to the next palette.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Takes other colours with each touch, and shines every second time.</summary>
internal sealed class Icing : Component
{
    public const string Plain = "Zipvale/SpriteBlendColor";

    private const string Shining = "Zipvale/Glow";

    private static readonly string[][] s_colors =
    [
        ["FF6FA5", "FFC2DC"],
        ["35C6F4", "B4F1FF"],
        ["FFD23F", "FF8C42"],
        ["7FDB5F", "2FB07C"],
        ["B58CFF", "FF6FA5", "FFD23F"],
        ["FF4B55", "FF9A45", "FFE066", "7FDB5F", "4F9DFF", "A77BFF"],
    ];

    internal int _colors;

    private DynamicColorRamp _ramp = null!;

    protected override void Start()
    {
        base.Start();
        _ramp = GetComponent<DynamicColorRamp>()!;
        GetComponent<TouchHandlerBehaviour>()!.TouchStarted += (_, _) => Change();
        Spread();
    }

    private void Change()
    {
        _colors++;
        Spread();
        var (plain, shining) = (Shader.Find(Plain), Shader.Find(Shining));
        var renderer = GetComponent<Renderer>()!;
        // The current shader itself tells which state the shape is in, so no separate flag has to
        // be kept in step.
        if (renderer.SharedMaterial!.Shader == plain)
        {
            ShaderSwitcher.ReplaceShader(Transform, plain, shining);
            renderer.Material.SetFloat("_Light", 0.35f);
        }
        else
        {
            ShaderSwitcher.ReplaceShader(Transform, shining, plain);
        }

        Transform.Parent!.PunchScale(new(0.15f, 0.15f, 0), 0.4f);
    }

    private void Spread()
    {
        // The remainder wraps the ever-growing count: with six palettes, 6 leads back to the
        // first.
        _ramp.Resource!.Gradient = new Gradient([.. s_colors[_colors % s_colors.Length].Select(Color.FromHex)]);
        _ramp.UpdateMaterial();
    }
}

using Zipvale.Engine;

namespace Zipvale.Content.Canvases;

/// <summary>The colours of a button, and the radius of its corners.</summary>
internal sealed record KeyLook(Color Face, Color Rim, Color Label, float Radius = 20)
{
    public static readonly KeyLook White = new(Color.White, Paper.Edge, Paper.Ink);
    public static readonly KeyLook Warning = White with { Label = Paper.Red };

    // The round buttons of dialogs.
    public static readonly KeyLook Cancel = White with { Radius = 42 };
    public static readonly KeyLook Confirm = new(Paper.Green, Color.FromHex("0E4F22"), Color.White, 42);

    public ColorBlock FaceColors =>
        new(Face, Color.Lerp(Face, Rim, 0.18f), Color.Lerp(Face, Rim, 0.4f), Face, Color.FromHex("CBD5E6"));

    public ColorBlock LabelColors => new(Label, Label, Label, Label, Paper.Faint);
}

using Zipvale.Engine;

namespace Zipvale.Content.Screens;

/// <summary>What the start-up screen and the splash have in common, so that one passes into the other unseen.</summary>
internal static class Greeting
{
    public static void Build(Transform parent)
    {
        ScreenParts.AddBackground(parent, z: 20);
        ScreenParts.AddPicture(parent, "Icon", 256, 256).Transform.LocalPosition += new System.Numerics.Vector3(
            0,
            50,
            0
        );
    }
}

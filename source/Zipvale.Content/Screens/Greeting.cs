using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Screens;

/// <summary>What the start-up screen and the splash have in common, so that one passes into the other unseen.</summary>
internal static class Greeting
{
    public static void Build(Transform parent)
    {
        ScreenParts.AddBackground(parent);
        ScreenParts.AddPicture(parent, "Icon", 256, 256, 0.5f).Transform.LocalPosition += new Vector3(0, 50, 0);
    }
}

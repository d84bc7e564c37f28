using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Screens;

/// <summary>The picture that the start-up screen and the splash share, so that the change cannot be seen.</summary>
internal static class Greeting
{
    public static void Build(Transform parent)
    {
        ScreenParts.AddBackground(parent);
        ScreenParts.AddPicture(parent, "Icon", 256, 256, 0.5f).Transform.LocalPosition += new Vector3(0, 50, 0);
    }
}

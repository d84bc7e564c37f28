using Zipvale.Engine;

namespace Zipvale.Content.Screens;

/// <summary>What the start-up screen and the splash have in common, so that one passes into the other unseen.</summary>
internal static class Greeting
{
    public static void Build(Transform parent)
    {
        Picture.Add(parent, "Menu", 0, 0, 20);
        Picture.Add(parent, "Icon", 0, 40, 0, 1);
    }
}

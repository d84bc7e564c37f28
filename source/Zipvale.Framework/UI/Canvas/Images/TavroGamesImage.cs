using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows another picture in builds for the maker's games brand. Kept for other games.</summary>
internal sealed class TavroGamesImage : Component
{
    public TUIImage? Image { get; set; }

    public Texture? Texture { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (UIBuildInfo.IsTavroGames)
        {
            Image.OrNull()?.SetTexture(Texture);
        }
    }
}

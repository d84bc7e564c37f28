/*
 * Builds the template for RaceMeter.LapNotchPath by putting the given root on the GUI layer and
 * adding a sprite that shows "LapNotch" from the race's atlas.
 */
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Races;

/// <summary>Marks the end of a lap on the race meter.</summary>
[Resource(RaceMeter.LapNotchPath)]
internal sealed class LapNotch : Template
{
    public override void Build(SceneObject root)
    {
        root.Layer = GameLayers.Gui;
        root.AddComponent<TavroSprite>(static sprite =>
        {
            sprite._atlasData = ScreenParts.Atlas("Race");
            sprite._currentSprite = "LapNotch";
        });
    }
}

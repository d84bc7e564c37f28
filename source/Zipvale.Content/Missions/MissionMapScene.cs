/*
 * Builds the mission selection scene: the island with its ground, moving life and four regions,
 * the side panel, the card evolution and the back arrow. Build joins them through the fields of
 * MissionSelectionView and MissionMap, and the helpers below it each make one part. Its order
 * matters, because the evolution stage reads the side panel from the map. The depth constants
 * decide what the darkness covers, and CardEvolutionStage uses one of them too.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;
using static Zipvale.Content.Screens.ScreenShapes;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Content.Missions;

/// <summary>The island with its four regions, and the side panel.</summary>
[SceneName("MissionSelection")]
internal sealed class MissionMapScene : SceneRecipe
{
    // These depths are far apart, because cards shake and cog pieces turn out of their planes. All of them are behind
    // the dark overlay of popups.
    public const float GroundDepth = 960;
    /// <summary>
    /// Lies between the ground and the side panel, so the darkness of the card evolution dims the
    /// island but leaves the panel bright.
    /// </summary>
    public const float DarknessDepth = 680;
    public const float PanelDepth = 620;

    protected override void Build()
    {
        var view = new SceneObject("MissionSelection").AddComponent<MissionSelectionView>();
        // The ground, the life and the regions are children of the island, so they shrink and
        // shift with it on narrow screens. The panel and the controls hang from the view and do
        // not.
        var island = AddGroup(view.Transform, "Island", z: GroundDepth).OnNarrowScreens(0.74f, -56, -10);
        AddGround(island);
        MapLife.Add(island);

        var map = view._missionMap = island.AddComponent<MissionMap>();
        // The areas are in the island's coordinates and must not overlap, since each becomes a
        // collider. The left ones end at x -100 and the right ones begin at -78; the lower ones
        // end at y -6 and the upper ones begin at 14. Each rival's place lies inside its own area.
        map._serializedMissionAnchors =
        [
            AddRegion(island, eTrackTypes.CHILLY_CASTLE, new Rect(-612, 14, 512, 296), rival: new Vector2(-188, 176)),
            AddRegion(island, eTrackTypes.ROARING_FALLS, new Rect(-78, 14, 474, 270), rival: new Vector2(286, 166)),
            AddRegion(
                island,
                eTrackTypes.FUNNEL_TUNNEL,
                new Rect(-612, -312, 512, 306),
                rival: new Vector2(-236, -190)
            ),
            AddRegion(island, eTrackTypes.DARING_DOCKS, new Rect(-78, -312, 474, 306), rival: new Vector2(216, -196)),
        ];
        map._missionSelectionUI = AddSidePanel(view.Transform);
        // Has to follow the side panel, whose card anchor and rival count it takes from the map.
        map._cardEvolutionSequence = CardEvolutionStage.Add(view.Transform, map);
        // Ten units behind the darkness, so the arrow is dimmed together with the map.
        view._backButton = AddBackArrow(AddGroup(view.Transform, "Controls", z: DarknessDepth + 10));
    }

    private static void AddGround(Transform island)
    {
        AddPicture(island, "MapSelection/Map", 1820, 768);
        // Where the island is drawn smaller, the sea goes on above and below it.
        AddSea("6FD4FF", 1);
        AddSea("2F96EA", -1);

        void AddSea(string color, float side)
        {
            // Replaces the place and size that AddCover gave. Each strip spans 380 to 580 from the
            // middle, so it runs 4 units under the picture's edge at 384 and leaves no slit; z 1
            // keeps it behind the picture.
            var sea = AddCover(island, "Sea", Color.FromHex(color), 1).Transform;
            (sea.LocalPosition, sea.LocalScale) = (new Vector3(0, side * 480, 1), new Vector3(1820, 200, 1));
        }
    }

    private static MissionMap.MissionAnchor AddRegion(Transform island, eTrackTypes track, Rect area, Vector2 rival)
    {
        var region = AddGroup(island, track.ToString(), area.Center.X, area.Center.Y, -5);
        region.AddComponent<BoxCollider>(box => box.Size = new Vector3(area.Size, 0));
        var zoneGlow = AddSprite(region, "Effects", "Glow", z: 1);
        // The glow is stretched to the area's shape: 512 by 296 gives a scale of 2 by about 1.16.
        zoneGlow.Transform.LocalScale = new Vector3(area.Size / 256, 1);
        // Hangs from the island and not from the region, so that the rival's place uses the same
        // coordinates as the area. Its z of -200 is nearer than the sky of MapLife at -160, so
        // clouds and flyers pass behind it.
        var place = AddGroup(island, "Place", rival.X, rival.Y, -200);
        return new MissionMap.MissionAnchor
        {
            _trackType = track,
            _trackAnchor = place,
            _zoneBorder = RegionBorder.Add(region, area.Size),
            _selectedHighlight = AddSprite(place, "Effects", "RaysGold", 0, 10, 20, 0.75f)
                .AddComponent<Screens.Turning>(static rays => rays._degreesASecond = 60)
                .Transform,
            _selectedZoneHighlight = zoneGlow.Transform,
            _button = region.AddComponent<UIButton>(),
        };
    }

    private static MissionSelectionUI AddSidePanel(Transform screen)
    {
        const float BarX = -62;
        const float BarY = -172;
        const float HalfBar = 120;

        // The outer group is the one held to the side of the screen. The panel inside it keeps a
        // local position of its own, which can change without disturbing that.
        var panel = AddGroup(AddGroup(screen, "SideHolder", 536, -4, PanelDepth).HeldToSide(), "SidePanel");
        AddSprite(panel, "Panels", "MapPanel");
        var card = AddGroup(panel, "CardAnchor", 0, 146, -80);
        card.LocalScale = new Vector3(0.36f);
        // Separate from the card's anchor, whose scale of 0.36 would shrink the collider from 230
        // to about 83 units wide. It also lies 10 units nearer than the card.
        var cardButton = AddGroup(panel, "CardButton", 0, 146, -90);
        cardButton.AddComponent<BoxCollider>(static box => box.Size = new Vector3(230, 316, 0));
        return panel.AddComponent<MissionSelectionUI>(ui =>
        {
            (ui._cardAnchor, ui._cardButton) = (card, cardButton.AddComponent<UIButton>());
            ui._emptyBar = AddSprite(panel, "Panels", "MapBar6Empty", BarX, BarY, -1);
            ui._progressBar = AddSprite(panel, "Panels", "MapBar6Full", BarX, BarY, -2)
                .WithShader(GameConstants.ShaderRelated.CLIP_ALPHA_WORLD_TEXT_PATH);
            // The two anchors mark the ends of the bar, at -172 - 120 = -292 and -172 + 120 = -52.
            // They must move with BarY, or they no longer match the pictures.
            ui._progressBarBottomAnchor = AddGroup(panel, "BarBottom", BarX, BarY - HalfBar);
            ui._progressBarTopAnchor = AddGroup(panel, "BarTop", BarX, BarY + HalfBar);
            ui._defeatedRivalsText = AddNumber(panel, 42, -140, 86, Color.FromHex("FFD23A"));
            ui._rivalPoolText = AddNumber(panel, 42, -220, 60, Color.White);
        });
    }

    private static MissionSelectionUI.TextWithShadow AddNumber(
        Transform panel,
        float x,
        float y,
        float size,
        Color color
    )
    {
        var place = AddGroup(panel, "Number", x, y, -3);
        // The shadow is a second text, 6 units lower and one unit behind. Both start empty and are
        // returned as a pair, because a number written to one must be written to the other.
        var (text, shadow) = (
            AddWords(place, "", 0, 0, size),
            AddWords(AddGroup(place, "Shadow", z: 1), "", 0, -6, size)
        );
        text.Color = color;
        text.OutlineColor = shadow.OutlineColor = shadow.Color = Color.FromHex("10153C");
        // The texts' built-in shadows are cleared, so that only the second text acts as one.
        text.ShadowColor = shadow.ShadowColor = Color.Clear;
        return new MissionSelectionUI.TextWithShadow(text, shadow);
    }
}

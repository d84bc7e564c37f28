/*
 * Stacks flat meshes into the two faces of a card and stores them in the fields and lists of the
 * CharacterCard on the root. Build makes the materials first, because both faces take some of them
 * from the card, then the front, and then the back, which appends to lists that the front creates.
 * The field _depth runs through these methods: NextLayer moves it towards the viewer on each call,
 * so the order of the calls decides what covers what.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Cards.CardParts;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Cards;

/// <summary>
/// A train's card, 600 x 840 and less than 3 thick. Every part is in one of the card's lists of renderers, even if its
/// shader has no colour ramp: the card gives only listed parts a material that flashes and greys with the rest.
/// </summary>
[Resource(GameConstants.CHARACTER_CARD_PREFAB_PATH)]
internal sealed class CardTemplate : Template
{
    /// <summary>The scale at which the wheel sits on the card.</summary>
    public const float WheelSize = 0.35f;

    /// <summary>
    /// Must stay larger than the small offsets inside a layer: name shadows and icon outlines lie
    /// 0.02 behind their layer, and cogs 0.03 x 0.72, about 0.022, in front of theirs. With a much
    /// smaller step they would mix with the neighbouring layers.
    /// </summary>
    private const float LayerDepth = 0.05f;
    private const float WheelX = 172;
    private const float WheelY = -257;
    /// <summary>
    /// The rows lie at y -182, -257 and -332, so the middle one is level with WheelY. Change these
    /// values together.
    /// </summary>
    private const float FirstRowY = -182;
    private const float RowStep = 75;

    private readonly Material _picture = Paint("Picture", "Cards");
    private readonly Material _enamel = Paint("CharacterCard", "Cards");
    private CharacterCard _card = null!;
    private float _depth;

    public override void Build(SceneObject root)
    {
        root.Layer = GameLayers.Gui;
        _card = root.AddComponent<CharacterCard>();
        var front = AddGroup(root.Transform, "Front");
        var back = AddGroup(root.Transform, "Back");
        back.LocalEulerAngles = new Vector3(0, 180, 0);
        root.AddComponent<CardSides>(sides => (sides._front, sides._back) = (front.SceneObject, back.SceneObject));

        MakeLooks();
        BuildFront(front);
        BuildBack(back);
        // Inactive parts count too, because the trophy and the gear on the back are already
        // switched off here.
        foreach (var part in root.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            part.SortingAxis = root.Transform;
        }
    }

    private void MakeLooks()
    {
        // Only copper is put on parts below, as the metal a new card starts with. Silver and gold
        // are just stored on the card; they share copper's shader and differ in ramp and polish.
        _card._metalGrayscaleMaterial = Metal("Copper", polish: 0.15f);
        _card._silverGrayScaleMaterial = Metal("Silver", polish: 0.75f);
        _card._goldGrayScaleMaterial = Metal("Gold", polish: 1);
        _card._rainbowCharacterMaterial = Paint("FoilSky", "Cards");
        _card._rainbowBorderMaterial = Paint("Foil", "Cards");
        _card._rainbowCornerMaterial = Paint("Foil", "Cards", ("_UvSpeed", -0.3f), ("_RainbowSaturationRatio", 0.8f));
        _card._rainbowScrewsMaterial = Paint("Foil", "Cards", ("_UvSpeed", 0.6f));
        _card._rainbowStatsMaterial = Paint("Foil", "Cards", ("_Night", 1));

        static Material Metal(string name, float polish)
        {
            var metal = Paint("Metal", "Cards", ("_Polish", polish));
            metal.SetTexture("_MetalRamp", Resources.Require<Texture2D>("Textures/ColorRamps_Evolution/" + name));
            return metal;
        }
    }

    /// <summary>Builds the front from the lowest layer up.</summary>
    private void BuildFront(Transform front)
    {
        var (card, copper) = (_card, _card._metalGrayscaleMaterial);
        // Holds the second sky, the bars, the trophy and the light on top, so one entry in
        // _decorationBars reaches them all.
        var foilOnly = AddGroup(front, "FoilOnly");
        card._decorationBars = [foilOnly];

        // Highlighting moves the glow 5 forward, to just behind the card.
        var highlight = AddGroup(front, "Highlight", z: 5.3f);
        var glow = new Material("Zipvale/Glow") { MainTexture = Paint("Picture", "Effects").MainTexture };
        glow.SetFloat("_Light", 0.5f);
        glow.SetColor("_TintColor", new Color(1.15f, 1.05f, 0.6f));
        card._cardHighlight = AddPart(highlight, Shape("Effects", "CardGlow"), glow);

        var sky = Shape("Cards", "Sky");
        card._cardOffColorRenderers.Add(Layer(front, sky, _picture));
        card._cardOffColorRenderers.Add(Layer(foilOnly, sky, card._rainbowCharacterMaterial));
        // The picture has a material of its own without a texture. Giving it one leaves the parts
        // that share _picture unchanged.
        card._characterPictureRenderer = Layer(front, Mesh.Rectangle(524, 450), Paint("Picture"), y: 153);

        var field = card._cardStatBackgroundRenderer = Layer(front, Shape("Cards", "Stats"), _enamel);
        card._cardMainColorRenderers = [field];
        card._rainbowStats = [field];

        var frame = Layer(front, Shape("Cards", "Frame"), copper);
        var corners = Layer(
            front,
            Shape("Cards", "CornerUpperLeft", "CornerUpperRight", "CornerLowerLeft", "CornerLowerRight"),
            copper
        );
        var bars = Layer(foilOnly, Shape("Cards", "BarLeft", "BarRight"), card._rainbowScrewsMaterial);
        AddStats(front);
        var gear = Layer(front, Shape("Cards", "TurningGear"), copper, WheelX, WheelY);
        gear.AddComponent<Turning>(static turning => turning._degreesASecond = -18);
        card._cardCorners = [corners.Transform];
        card._cogProgressionRotatingGear = gear.Transform;
        card._metalEvolutionColorRenderers.AddRange(frame, corners, bars, gear);
        card._rainbowBorders = [frame];
        card._rainbowCorners = [corners];
        card._rainbowScrews = [bars, gear];

        AddWheel(front);
        // A child of the foil's group, so that a foil card can show its former look without the trophy.
        card._trophyRenderer = Layer(foilOnly, Shape("Cards", "Trophy"), _picture, WheelX, WheelY);
        card._trophyVisual = card._trophyRenderer.SceneObject;
        card._trophyVisual.SetActive(false);

        AddBoostType(card, front, -218, 330, NextLayer());
        card._cardOffColorRenderers.Add(Layer(front, Shape("Cards", "Ribbon"), _enamel));
        (card._characterNameTextMesh, card._characterNameTextMeshShadow) = AddName(front, 0, -77, NextLayer(), 58);
        // The last and therefore foremost layer of the front. It is 760 x 1000 on a card of 600 x
        // 840, so it reaches 80 past each edge.
        card._iconsRenderers.Add(Layer(foilOnly, Mesh.Rectangle(760, 1000), Paint("FoilLight")));
    }

    private void AddStats(Transform front)
    {
        var card = _card;
        var troughs = Layer(front, Shape("Cards", "StatRows"), _picture);
        card._emptyCogRenderers = [troughs];
        // Slots 54 apart from x -166 put the fourth at -4. The arrows at x 50 stand where a fifth
        // would be.
        AddSlots(card, front, new Vector3(-166, FirstRowY, NextLayer()), new Vector2(54, RowStep), 0.72f);

        // Parents of everything that is hidden together with the stats.
        card._startingSpeedIconRendererParent = troughs.Transform;
        // The parents are split by kind, not by stat: all three signs hang below this one and all
        // three arrows below the next. Hiding a single parent does not hide a single row.
        card._accelerationIconRendererParent = AddGroup(front, "Signs");
        card._boostIconRendererParent = AddGroup(front, "Arrows");
        card._startingSpeedIconRenderer = AddSign("SignStartingSpeed", 0);
        card._accelerationIconRenderer = AddSign("SignAcceleration", 1);
        card._boostIconRenderer = AddSign("SignBoost", 2);

        var (arrow, depth) = (Shape("Cards", "CanGrow"), NextLayer());
        card._initialBoostArrow = AddArrow(0);
        card._accelerationArrow = AddArrow(1);
        card._boostArrow = AddArrow(2);

        Renderer AddSign(string name, int row) =>
            Layer(
                card._accelerationIconRendererParent,
                Shape("Cards", name),
                _picture,
                -222,
                FirstRowY - RowStep * row
            );

        SceneObject AddArrow(int row)
        {
            var part = AddPart(card._boostIconRendererParent, arrow, _picture, 50, FirstRowY - RowStep * row, depth);
            card._iconsRenderers.Add(part);
            return part.SceneObject;
        }
    }

    private void AddWheel(Transform front)
    {
        var paint = Paint("Picture", "Cogs");
        var seat = AddGroup(front, "WheelSeat", WheelX, WheelY, NextLayer());
        seat.LocalScale = new Vector3(WheelSize);
        var wheel = _card._gearProgression = seat.AddComponent<GearProgression>();
        wheel._cogWheelContainer = AddGroup(seat, "Wheel");
        wheel._cogWheelBackground = AddPart(wheel._cogWheelContainer, Shape("Cogs", "Wheel"), paint);
        wheel._cogPiecesContainer = AddGroup(wheel._cogWheelContainer, "Pieces", z: -0.5f);
        // WheelShape lays the pieces flat, so that each turns about its y axis. Turning their
        // container back by 90 degrees makes them face the viewer again, and a piece's y then
        // points out of the card.
        wheel._cogPiecesContainer.LocalEulerAngles = new Vector3(-90, 0, 0);
        for (var i = 0; i < GearProgression.MAX_COG_PIECES; i++)
        {
            // The first piece lies lowest; one that flies in lands above them all.
            var sunk = 0.06f * (GearProgression.MAX_COG_PIECES - i);
            // The last piece sinks by 0.06 and each earlier one by 0.06 more. The deepest must
            // sink less than the container's 0.5, or it would vanish behind the wheel.
            wheel._cogPieceRenderer.Add(
                AddPart(wheel._cogPiecesContainer, WheelShape($"WheelPiece{i + 1}"), paint, y: -sunk)
            );
        }

        // The pieces' container is 0.5 in front of the wheel, which the seat's scale of 0.35 makes
        // 0.175. Skipping 0.2 keeps the trophy and later layers in front of the pieces.
        _depth -= 0.2f;
        _card._cardEvolutionColorRenderers = [wheel._cogWheelBackground];
        _card._toHideForTrophy = [wheel._cogPiecesContainer.SceneObject];
    }

    private void BuildBack(Transform back)
    {
        var card = _card;
        // The back is turned around, so its layers grow away from the front and count from the
        // middle of the card again. Its five layers end at 0.25, just short of the 0.3 at which a
        // highlighted glow rests; a sixth would meet the glow.
        _depth = 0;
        var ground = Layer(back, Shape("Cards", "Back"), _picture);
        var gear = Layer(back, Shape("Cards", "GearOnBack"), _picture, y: 70);
        gear.AddComponent<Turning>(static turning => turning._degreesASecond = 12);
        card._gearOnFlipCard = gear.SceneObject;
        card._gearOnFlipCard.SetActive(false);
        card._cardBackCharacterPortrait = Layer(back, Mesh.Rectangle(336, 432), Paint("Picture"), y: 92);
        var frame = Layer(back, Shape("Cards", "FrameBack"), card._metalGrayscaleMaterial);
        (card._characterNameTextMesh_Back, card._characterNameTextMeshShadow_Back) = AddName(
            back,
            0,
            -272,
            NextLayer(),
            84
        );
        card._cardOffColorRenderers.AddRange(ground, gear);
        card._metalEvolutionColorRenderers.Add(frame);
        // BuildFront assigns this list anew, so adding the back's frame any earlier would lose it.
        card._rainbowBorders.Add(frame);
    }

    private MeshRenderer Layer(Transform parent, Mesh mesh, Material material, float x = 0, float y = 0) =>
        AddPart(parent, mesh, material, x, y, NextLayer());

    /// <summary>
    /// Returns the depth after the step, so the first layer of a face lies at -0.05. An additional
    /// call pushes all later layers of that face forward by 0.05.
    /// </summary>
    private float NextLayer() => _depth -= LayerDepth;
}

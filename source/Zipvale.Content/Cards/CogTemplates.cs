using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Cards.CardParts;

namespace Zipvale.Content.Cards;

/// <summary>A piece on its way into the wheel. Its origin is the wheel's middle.</summary>
[Resource(CogPayoff.PieceTemplatePath)]
internal sealed class CogPieceTemplate : Template
{
    public override void Build(SceneObject root) => Dress(root, WheelShape("WheelPiece1"), Paint("Picture", "Cogs"));
}

/// <summary>The cog that a full wheel melts into, about as large as its pieces together.</summary>
[Resource(CogPayoff.FusedCogTemplatePath)]
internal sealed class FusedCogTemplate : Template
{
    /// <summary>The size relative to the cog that the finger drags.</summary>
    public const float Size = 1.7f;

    public override void Build(SceneObject root) => Dress(root, WheelShape("Cog", Size), Paint("Picture", "Cogs"));
}

/// <summary>The cog that a finger carries to a row, 236 across.</summary>
[Resource(Path)]
internal sealed class DraggableCogTemplate : Template
{
    public const string Path = "Prefabs/UI/DraggableCog";

    public override void Build(SceneObject root)
    {
        root.Layer = GameLayers.Gui;
        root.AddComponent<DraggableCog>(cog =>
        {
            (cog._touchSize, cog._touchSizeOnSocket) = (new Vector3(290, 290, 0), new Vector3(110, 110, 0));
            cog._touchArea = root.AddComponent<BoxCollider>(box => box.Size = cog._touchSize);

            // Stays in front of the panel even when the cog is picked up from a socket.
            var visual = cog._visualContainer = ScreenParts.AddGroup(root.Transform, "Visual", z: -8);
            cog._whiteRayOfLight = ScreenParts.AddSprite(visual, "Effects", "RaysGold", z: 2, scale: 0.85f).Transform;
            ScreenParts.AddSprite(visual, "Effects", "GlowGold", z: 1, scale: 1.5f);
            ScreenParts.AddSprite(visual, "Cogs", "Cog");
            cog._sparkParticleSystem = Glitter.AddTwinkles(visual, new Vector2(340, 340), rate: 9, z: -1);
            cog._sparkParticleSystem.PlaysOnActivation = true;
        });
    }
}

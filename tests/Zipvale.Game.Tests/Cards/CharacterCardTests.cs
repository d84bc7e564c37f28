using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.CharacterCard.eCharacterEvolution;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests;

public sealed class CharacterCardTests : GameTest
{
    [Theory]
    [InlineData(4, COPPER, 4, false, false, false)]
    [InlineData(12, SILVER, 0, true, false, false)]
    [InlineData(38, GOLD, 2, true, true, false)]
    [InlineData(72, FOIL, 0, true, true, true)]
    public void ACardShowsWhatItsTrainHasEarned(
        int pieces,
        eCharacterEvolution look,
        int onWheel,
        bool hasCorners,
        bool hasGear,
        bool hasTrophy
    )
    {
        var card = Deal(pieces);

        Assert.Equal(look, card.CurrentEvolution);
        Assert.Equal(onWheel, card.GearProgression!._cogPieceRenderer.Count(IsShown));
        Assert.Equal(hasCorners, IsShown(card._cardCorners[0]));
        Assert.Equal(hasGear, IsShown(card._cogProgressionRotatingGear!));
        Assert.Equal(hasTrophy, IsShown(card._trophyRenderer!));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(72)]
    public void EveryPartHasAMaterialOfItsOwnThatGreysAndGoesWithTheCard(int pieces)
    {
        var card = Deal(pieces);
        var materials = card
            .SceneObject.GetComponentsInChildren<Renderer>(includeInactive: true)
            .Where(part => part != card._cardHighlight)
            .Select(static part => part.SharedMaterial!)
            .ToList();

        card.GreyOutCard();
        Assert.All(materials, static material => Assert.Equal(0.65f, material.GetFloat("_ColorOverrideAlpha")));

        var copy = SceneObject.Copy(card.SceneObject);
        EngineObject.Destroy(card.SceneObject);
        Frames(2);
        Assert.All(materials, static material => Assert.True(material.IsDestroyed));
        Assert.All(
            copy.GetComponentsInChildren<Renderer>(includeInactive: true),
            static part => Assert.False(part.SharedMaterial!.IsDestroyed)
        );
        Assert.Equal(0, Deal(pieces)._characterPictureRenderer!.SharedMaterial!.GetFloat("_ColorOverrideAlpha"));
    }

    [Fact]
    public void AFoilCardCanShowItsFormerLookAndTakeFoilAgain()
    {
        var card = Deal(72);

        card.EvolveTo(GOLD, triggerTelemetry: false);
        var field = card._cardStatBackgroundRenderer;
        Assert.Equal(CHARACTER_CARD_SHADER_PATH, field.SharedMaterial!.Shader.Name);
        Assert.NotNull(field.SharedMaterial.GetTexture("_GrayscaleTexture"));
        Assert.DoesNotContain(card.SceneObject.GetComponentsInChildren<Renderer>(), IsFoil);

        card.Evolve();
        Assert.True(IsFoil(field) && IsShown(card._trophyRenderer!));

        static bool IsFoil(Renderer part) => part.SharedMaterial!.Shader.Name.Contains("Foil");
    }

    [Theory]
    [InlineData(72, false)]
    [InlineData(36, true)]
    public void ACardThatHasChangedItsLookGreysAllOver(int pieces, bool isPrize)
    {
        var card = Deal(pieces);
        if (isPrize)
        {
            card.SetupMissionMapCardVisuals(showNextEvolution: false);
        }
        else
        {
            card.EvolveTo(GOLD, triggerTelemetry: false);
        }

        card.GreyOutCard();

        Assert.All(
            card.SceneObject.GetComponentsInChildren<Renderer>(),
            static part => Assert.Equal(0.65f, part.SharedMaterial!.GetFloat("_ColorOverrideAlpha"))
        );
    }

    [Fact]
    public void ACardThatIsGreyedWhileItTurnsWhiteStillTurnsWhite()
    {
        var card = Deal(0);
        card.StartWhiteFlash(fadeToWhite: true, 1);
        Frames(3);
        card.GreyOutCard();
        Frames(10);

        Assert.Equal(Color.White, card._characterPictureRenderer!.SharedMaterial!.GetColor("_ColorOverride"));
    }

    [Fact]
    public void EvolvingMovesATrainToItsTierOnce()
    {
        TelemetryCustomUserPropertiesHandler.ResetAllCustomUserProperties();
        var coppers = SaveManager.Instance.Load("TOTAL_COOPER_GOLD_TIER", 0);
        var card = Deal(12);

        card.Evolve();
        card.Evolve();

        Assert.Equal("VOREN;", SaveManager.Instance.Load("LIST_TRAINS_SILVER_TIER", ""));
        Assert.Equal(1, SaveManager.Instance.Load("TOTAL_TRAINS_SILVER_TIER", 0));
        Assert.DoesNotContain("VOREN", SaveManager.Instance.Load("LIST_COOPER_GOLD_TIER", ""));
        Assert.Equal(coppers - 1, SaveManager.Instance.Load("TOTAL_COOPER_GOLD_TIER", 0));
    }

    [Fact]
    public void AStatStaysBetweenNothingAndItsMaximumAndIsNotSaved()
    {
        var card = Deal(0);
        Assert.Null(card.DecreaseStat(eCharacterStat.BOOST));
        Assert.Null(card.IncreaseStat(eCharacterStat.NONE));

        foreach (var slot in card.GetRow(eCharacterStat.BOOST))
        {
            Assert.Same(slot.StatCog.Transform, card.IncreaseStat(eCharacterStat.BOOST));
        }

        Assert.Null(card.IncreaseStat(eCharacterStat.BOOST));
        Assert.NotNull(card.DecreaseStat(eCharacterStat.BOOST));
        Assert.Equal(
            [true, true, true, false],
            card.GetRow(eCharacterStat.BOOST).Select(slot => IsShown(slot.StatCog))
        );
        Assert.Equal(0, SaveManager.Instance.Load("Voren_CURRENT_BOOST_STAT", -1));
    }

    [Theory]
    [InlineData(0, false, null)]
    [InlineData(0, true, "Metal")]
    [InlineData(36, false, "Metal")]
    [InlineData(36, true, "Foil")]
    [InlineData(72, true, null)]
    public void TheMapShowsOnlyALookWorthWinning(int pieces, bool isNext, string? shader)
    {
        var card = Deal(pieces);

        card.SetupMissionMapCardVisuals(isNext);

        var field = card._cardStatBackgroundRenderer;
        Assert.Equal(shader, IsShown(field) ? Path.GetFileName(field.SharedMaterial!.Shader.Name) : null);
        Assert.False(IsShown(card.GetRow(eCharacterStat.BOOST)[0].EmptyCog));
    }

    [Fact]
    public void OnlyAFlashThatReachesWhiteIsReported()
    {
        var (card, reports) = (Deal(0), 0);
        Action report = () => reports++;
        card.OnWhiteFlashComplete += report;
        card.OnWhiteFlashComplete += report;

        card.StartWhiteFlash(true, 1);
        card.StartWhiteFlash(false, 1);
        Frames(15);
        Assert.Equal(0, reports);

        card.StartWhiteFlash(true, 1);
        Frames(15);
        Assert.Equal(1, reports);
        Assert.Equal(1, card._characterPictureRenderer!.SharedMaterial!.GetFloat("_ColorOverrideAlpha"));
        Assert.Equal(0, card._boostIconRenderer!.SharedMaterial!.GetFloat("_Alpha"));
    }

    [Fact]
    public void AHoverSwaysLeftThenTwiceAsFarRightAndEndsAtHome()
    {
        var card = Deal(0);
        card.DoHover(25, 2.5f, 3, 2);

        foreach (var (seconds, x) in new[] { (1, -25), (2, 50), (2, -25), (4, 0) })
        {
            Frames(seconds * 10);
            Assert.Equal(x, card.Transform.Position.X, 0.1f);
        }

        Assert.Equal(0, Rotations.AngleBetween(Quaternion.Identity, card.Transform.Rotation), 0.1f);
    }

    [Fact]
    public void AnimationsThatBeginAgainLeaveTheCardAsItWas()
    {
        var card = Deal(3);
        foreach (
            var begin in (Action[])
                [() => card.DoShake(1, null), () => card.DoHover(25, 2.5f, 3, 1), () => card.FlipStart(default, null)]
        )
        {
            begin();
            Frames(7);
            begin();
            Frames(50);
        }

        Assert.Equal((Vector3.Zero, Vector3.One), (card.Transform.LocalPosition, card.Transform.LocalScale));
        Assert.Equal(0, Rotations.AngleBetween(Rotations.FromEuler(new(0, 180, 0)), card.Transform.Rotation), 0.1f);

        var wheel = card._gearProgression!;
        var turns = wheel._cogPieceRenderer.ConvertAll(static piece => piece.Transform.LocalRotation);
        wheel.Initialize(3);
        Assert.Equal(turns, wheel._cogPieceRenderer.ConvertAll(static piece => piece.Transform.LocalRotation));
    }

    [Fact]
    public void ACardOnATiltedStandIsTurnedOverInItsPlace()
    {
        var stand = new SceneObject("Stand").Transform;
        var card = Deal(0);
        card.Transform.SetParent(stand);
        stand.LocalEulerAngles = new Vector3(0, 0, 12);
        card.ShowCardBack();

        card.FlipStart(Vector3.Zero, null);
        Frames(25);

        Assert.Equal(0, Rotations.AngleBetween(Quaternion.Identity, card.Transform.LocalRotation), 0.1f);
    }

    [Fact]
    public void TheCopyOfAWhiteCardThatLiesFaceDownFadesAndFlipsBack()
    {
        var card = Deal(0);
        card.ShowCardBack();
        card.AdjustFlippedCard(10, isFace: false);
        card.StartWhiteFlash(true, 0.5f);
        Frames(8);
        var copy = SceneObject.Copy(card);
        copy.Initalize(eTrainIDs.OLKA);
        Assert.Equal(1, copy._metalEvolutionColorRenderers[0].SharedMaterial!.GetFloat("_ColorOverrideAlpha"));

        copy.StartWhiteFlash(false, 1);
        Frames(2);
        Assert.InRange(Whiteness(), 0.5f, 0.95f);
        Frames(10);
        Assert.Equal(0, Whiteness());

        copy.FlipStart(Vector3.Zero, null);
        Frames(25);
        Assert.Equal(Vector3.Zero, copy.Transform.LocalPosition);

        float Whiteness() => copy._characterPictureRenderer!.SharedMaterial!.GetFloat("_ColorOverrideAlpha");
    }

    [Fact]
    public void ACardOfTheCollectionLiesFaceDownUntilItHasBeenFlipped()
    {
        Services.GameStatusService.GameMode = eGameModes.CARD_COLLECTION;
        var (card, hasEnded) = (Deal(0, eTrainIDs.QUILLO), false);
        card.AdjustFlippedCard(10, isFace: false);
        Frame();
        Assert.False(IsShown(card._characterPictureRenderer!));

        card.FlipStart(Vector3.Zero, () => hasEnded = true);
        Frames(20);

        Assert.True(hasEnded && IsShown(card._characterPictureRenderer!));
        Assert.Equal((Vector3.Zero, Vector3.One), (card.Transform.LocalPosition, card.Transform.LocalScale));
        Assert.Equal(Vector3.UnitZ, Deal(0, eTrainIDs.QUILLO).Transform.Forward);
    }

    private static bool IsShown(Component part) => part.SceneObject.IsActive;

    private static CharacterCard Deal(int pieces, eTrainIDs train = eTrainIDs.VOREN)
    {
        var progress = Services.CharactersService.CharacterDatas.GetData(train)!;
        (progress.CogPiecesCollected, progress.CogWheelProgression) = (pieces, pieces % 6);
        progress.SaveAll();
        var card = SceneObject.Copy(Resources.Require<CharacterCard>(GameConstants.CHARACTER_CARD_PREFAB_PATH));
        card.Initalize(train);
        return card;
    }
}

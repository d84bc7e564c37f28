/*
 * Checks what a player sees of a train: anchors, boost effects, wagons, wheels, stunts and smoke.
 * Some tests switch a complete TestRace between states and look at the effects, while others use a
 * menu train or a bare animation controller without any race.
 */
using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Game.TrainBodyAnimationController.eStuntType;

namespace Zipvale.Game.Tests.Trains;

public sealed class TrainLooksTests : GameTest
{
    /// <summary>
    /// Taken from the keys of the game's own table, so a train added there is tested without a
    /// change here.
    /// </summary>
    public static TheoryData<GameEnums.eTrainIDs> Trains => [.. GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Keys];

    [Theory]
    [MemberData(nameof(Trains))]
    public void EveryTrainHasItsPlacesItsWhistleAndItsBoost(GameEnums.eTrainIDs id)
    {
        var race = new TestRace(id);
        var visual = race.Train.TrainVisual!;
        Assert.DoesNotContain(visual.TrainVisualAnchorsDictionary.Values, static anchor => anchor == null);
        Assert.NotNull(visual.TrainSFXWhistle);
        var boost = visual.TrainVFXController!.CurrentBoostVFX!;
        Assert.Equal(GameConstants.TRAIN_IDS_TO_BOOST_TYPE[id], boost.BoostType);
        // Not every boost type needs places of its own on the train; but where there is an entry,
        // none of its places may be empty.
        if (visual.BoostAnchorsDictionary.TryGetValue(boost.BoostType, out var places))
        {
            Assert.DoesNotContain(places.Values, static place => place == null);
        }

        // The effect has to follow the state in both directions, on with BOOST and off again with
        // TAP.
        race.Train.SetState(eTrainStateID.BOOST);
        Assert.True(boost.IsActive);
        race.Train.SetState(eTrainStateID.TAP);
        Assert.False(boost.IsActive);
        Assert.Empty(Logged);
    }

    [Fact]
    public void WagonsFollowEachOtherInMenusAndTurnTheirWheelsWithTheEngine()
    {
        // The resources are loaded before an instance is asked for, and the wagons are added only
        // after the engine's Init.
        Services.TrainResourcesService.LoadAllTrainResources();
        var engine = Services.TrainResourcesService.GetTrainVisualInstance(GameEnums.eTrainIDs.PELDOR)!;
        engine.Init(null);
        Assert.Null(engine.TrainVFXController!.CurrentBoostVFX);
        engine.InstantiateWagonsForMenus(GameEnums.eTrainIDs.PELDOR);
        var wheels = engine.TrainAnimationController!.WheelController!;
        // One animator belongs to the engine and one to the wagon, so the wagon's wheels have
        // joined the engine's list and a single call sets the speed of both.
        Assert.Equal(2, wheels.WheelAnimatorList.Count);
        wheels.UpdateSpeedMultiplier(3);
        Assert.All(wheels.WheelAnimatorList, static animator => Assert.Equal(3, animator.GetFloat("SpeedMultiplier")));

        var wagon = wheels.WheelAnimatorList[1].SceneObject.GetComponentInParent<TrainVisual>()!;
        var back = engine.TrainVisualAnchorsDictionary[TrainVisual.eTrainVisualAnchors.BACK]!;
        var front = wagon.TrainVisualAnchorsDictionary[TrainVisual.eTrainVisualAnchors.FRONT]!;
        // The wagon's front meets the engine's back to within 0.1 units. The check below adds the
        // direction: the wagon lies behind, toward smaller Z, and does not overlap the engine.
        Assert.InRange(Vector3.Distance(back.Position, front.Position), 0, 0.1f);
        Assert.True(wagon.Transform.Position.Z < back.Position.Z);
    }

    /// <summary>
    /// Speed times duration is 2.4 in the moving cases: 6 × 0.4 and 2 × 1.2. A standing train would
    /// divide by zero, and gets 2.4 seconds instead.
    /// </summary>
    [Theory]
    [InlineData(6, 0.4f)]
    [InlineData(2, 1.2f)]
    [InlineData(0, 2.4f)]
    public void AStuntTakesTheLongerTheSlowerTheTrainButNeverForEver(float velocity, float seconds) =>
        Assert.Equal(seconds, TrainBodyAnimationController.GetStuntDuration(velocity), 0.001f);

    [Fact]
    public void OneStuntAtATimeUnlessItIsAskedForByName()
    {
        var anchor = new SceneObject("Body").Transform;
        // With a single possible stunt the choice is certain, and the later FRONT_FLIP can only
        // come from the call that names it.
        var body = new SceneObject("Stunts").AddComponent<TrainBodyAnimationController>(stunts =>
            (stunts._animationAnchor, stunts._possibleStunts) = (anchor, [BARREL_LEFT])
        );
        body.Init();
        body.PlayStuntAnimation(2, isHuman: false);
        // At speed 2 a stunt lasts 1.2 seconds, so the body is caught in the middle of its turn
        // after 0.4.
        Frames(4);
        Assert.NotEqual(Quaternion.Identity, anchor.LocalRotation);
        // A stunt asked for by name replaces the running one, while the plain request after it is
        // ignored.
        body.PlaySpecificStuntAnimation(FRONT_FLIP, 2);
        body.PlayStuntAnimation(2, isHuman: false);
        Assert.Equal(FRONT_FLIP, body.CurrentStuntType);
        // 1.4 seconds outlast the 1.2 of the flip. The rotation must then be exactly the identity,
        // or small errors would leave the body tilted.
        Frames(14);
        Assert.Equal((NONE, Quaternion.Identity), (body.CurrentStuntType, anchor.LocalRotation));
    }

    [Fact]
    public void OnlySmokeGoesOnAfterTheFinish()
    {
        (BenchmarkStatistics.LoadScore, BenchmarkStatistics.RenderScore) = (100, 60);
        StartServices();
        var race = new TestRace(GameEnums.eTrainIDs.VOREN);
        var effects = race.Train.TrainVisual!.TrainVFXController!;
        effects.PlayTrainVFX(TrainVFXController.eTrainVFX.SPEED_LINES, 1);
        // The two are the chimney smoke, which runs already, and the speed lines just started. END
        // must stop the second and spare the first.
        Assert.Equal(2, effects._trainVFXList.Count(static effect => effect.IsActive));
        race.Train.SetState(eTrainStateID.END);
        Assert.Equal(
            TrainVFXController.eTrainVFX.CHIMNEY_SMOKE,
            Assert.Single(effects._trainVFXList, static effect => effect.IsActive).Type
        );
    }
}

/*
 * Checks how cog pieces decide a train's card and its rival's level, and how progress is saved,
 * reloaded, reset and combined with values that changed in the save. The tests set the character
 * data held by the services, and go to the stored preferences directly where the written key or
 * value itself matters. Two further tests cover the cards' flipped flags and their pictures.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Progress;

public class ProgressTests : GameTest
{
    /// <summary>
    /// The rows sit on both sides of the card limits 12, 36 and 72. The third value is the distance
    /// to the next limit, as 36 - 23 = 13, and stays 0 from 72 on. The rival gains a level with
    /// every 12 pieces, so 71 gives 5 + 1 = 6, and stops at 7 even for 500.
    /// </summary>
    [Theory]
    [InlineData(0, eCharacterEvolution.COPPER, 12, 1)]
    [InlineData(11, eCharacterEvolution.COPPER, 1, 1)]
    [InlineData(12, eCharacterEvolution.SILVER, 24, 2)]
    [InlineData(23, eCharacterEvolution.SILVER, 13, 2)]
    [InlineData(24, eCharacterEvolution.SILVER, 12, 3)]
    [InlineData(35, eCharacterEvolution.SILVER, 1, 3)]
    [InlineData(36, eCharacterEvolution.GOLD, 36, 4)]
    [InlineData(71, eCharacterEvolution.GOLD, 1, 6)]
    [InlineData(72, eCharacterEvolution.FOIL, 0, 7)]
    [InlineData(500, eCharacterEvolution.FOIL, 0, 7)]
    public void PiecesDecideTheCardAndTheLevel(int pieces, eCharacterEvolution card, int untilNext, int rivalLevel)
    {
        // Haldo's id is far above those of the other trains: it would be out of range as an index.
        var data = Services.CharactersService.CharacterDatas.GetData(eTrainIDs.HALDO)!;
        data.CogPiecesCollected = pieces;
        Assert.Equal(card, data.GetCurrentCharacterEvolution());
        Assert.Equal(untilNext, data.CogPiecesToNextTier());
        Assert.Equal(rivalLevel, Services.CharactersService.GetRivalLevel(eTrainIDs.HALDO));
    }

    [Fact]
    public void EveryTrainKeepsItsProgressUnderItsName()
    {
        foreach (var train in Trains)
        {
            var data = Services.CharactersService.CharacterDatas.GetData(train)!;
            // The id doubles as the count, so trains with different ids that shared a save key
            // would read back a wrong number.
            data.CogPiecesCollected = (int)train;
            data.CurrentBoostStat = 1;
            data.SaveAll();
        }

        Assert.Equal(1, Preferences.GetInt("Voren_COG_PIECES_COLLECTED"));
        // The data is looked up again after this start, so the counts compared below are those
        // that outlast it.
        StartServices();
        Assert.All(
            Trains,
            static train =>
                Assert.Equal((int)train, Services.CharactersService.CharacterDatas.GetData(train)!.CogPiecesCollected)
        );

        Services.CharactersService.CharacterDatas.ResetAllCharacterDatas();
        // The default of -1 tells a stored 0 from a missing key: the reset has to write zeros, not
        // just delete.
        Assert.Equal(0, Preferences.GetInt("Haldo_COG_PIECES_COLLECTED", -1));
        Assert.Equal(0, Services.CharactersService.CharacterDatas.GetData(eTrainIDs.HALDO)!.CurrentBoostStat);
    }

    [Fact]
    public void AnAccountsValuesReplaceNoCogThatIsJustBeingPlaced()
    {
        var data = Services.CharactersService.CharacterDatas.GetData(eTrainIDs.VOREN)!;
        (data.CurrentBoostStat, data.CogPiecesCollected) = (1, 6);
        data.SaveAll();
        // This boost is raised in memory only, while the save still holds 1. The save then moves
        // from 1 to 2, and LoadChanges must add that gain to the unsaved 2, giving 3. Plain
        // overwriting would give 2 and lose a cog.
        data.CurrentBoostStat++;
        SaveManager.Instance.Save("Voren" + CharacterData.CURRENT_ACCELERATION_STAT_SAVE_KEY, 3);
        SaveManager.Instance.Save("Voren" + CharacterData.CURRENT_BOOST_STAT_SAVE_KEY, 2);
        SaveManager.Instance.Save("Voren" + CharacterData.COG_PIECES_COLLECTED_SAVE_KEY, 30);
        data.LoadChanges();
        Assert.Equal((3, 3, 30), (data.CurrentAccelerationStat, data.CurrentBoostStat, data.CogPiecesCollected));
    }

    [Fact]
    public void CardsLieFaceDownUntilTurned()
    {
        var trains = Services.GameStatusService.TrainCollection;
        Assert.False(trains.FindById(eTrainIDs.VOREN)!.CanFlip);
        Assert.True(trains.CardsNeedFlipping());
        // The flags go straight into the preferences, and the collection has to notice them
        // without being loaded again. One card left unturned would be enough to fail.
        foreach (var item in trains.Trains)
        {
            Preferences.SetInt(item.Name + "_CARD_HAS_FLIPPED", 1);
        }

        Assert.False(trains.CardsNeedFlipping());
    }

    [Fact]
    public void EveryCardHasItsPictures()
    {
        var characters = Services.CharactersService;
        var sprite = new SceneObject("Name").AddComponent<TavroSprite>();
        foreach (var train in Trains)
        {
            var card = characters.CharacterDataAsset.GetData(train)!;
            Texture2D?[] pictures =
            [
                card.MainColorRampTexture,
                card.OffColoRampTexture,
                card.NameColorRampTexture,
                card.CharacterImageTexture,
                card.CharacterFullFaceImageTexture,
            ];
            Assert.DoesNotContain(null, pictures);
            // The same sprite serves all trains, so each call has to replace the picture of the
            // train before.
            GenericFunctions.SetTrainNameImage(train, "", sprite);
            Assert.Equal(train.ToString(), sprite.CurrentSprite);
        }

        Assert.All(
            Enum.GetValues<eCharacterEvolution>(),
            card => Assert.NotNull(Resources.Load<Texture2D>(characters.GetEvolutionRampTexturePath(card)!))
        );
    }

    /// <summary>
    /// Leaves out NONE, so that the loops can demand data and pictures for each id they get.
    /// </summary>
    private static IEnumerable<eTrainIDs> Trains =>
        Enum.GetValues<eTrainIDs>().Where(static train => train != eTrainIDs.NONE);

    [Fact]
    public void AResetForgetsTheDefeatedRivalsOfTheLongestWave()
    {
        var key = MissionMap.GetFormattedSaveKey(eTrainIDs.HALDO, "_DefeatedRivalsID", 16);
        // A reset that covered only numbers below 16 would leave this key behind.
        Preferences.SetInt(key, 1);
        MissionMap.ResetAllProgression();
        Assert.False(Preferences.Has(key));
    }
}

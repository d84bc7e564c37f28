/*
 * Reads the settings for rating a child's driving from a file into the static properties of
 * PlayerEvaluationConfiguration. A null or empty file leaves the current values as they are.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.PlayerEvaluationConfiguration;
using Keys = Zipvale.Game.GameConstants.PlayerEvaluationConfigurationKeys;

namespace Zipvale.Game;

/// <summary>
/// Fills <see cref="PlayerEvaluationConfiguration"/>. A file sets every value: missing ones become 0.
/// </summary>
public sealed class PlayerEvaluationDynamicConfiguration : FilterableConfiguration
{
    public override string Key => "PlayerEvaluationConfiguration";

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (file == null || file.Values.Count == 0)
        {
            return;
        }

        DEFAULT_TAP_SCORE = Number(Keys.DEFAULT_TAP_SCORE);
        DEFAULT_BOOST_SCORE = Number(Keys.DEFAULT_BOOST_SCORE);
        DEFAULT_JUMP_SCORE = Number(Keys.DEFAULT_JUMP_SCORE);
        DEFAULT_INITIAL_BOOST_SCORE = Number(Keys.DEFAULT_INITIAL_BOOST_SCORE);
        // With 0 seconds, JudgeTaps in PlayerEvaluationService returns early and leaves the tap
        // score unchanged.
        TAPS_PER_SECOND_SAMPLE_TIME = Number(Keys.TAPS_SAMPLE_TIME);
        TAPS_PER_SECOND_COMPARISON_RATE = Number(Keys.TAPS_PER_SECOND_COMPARISON_RATE);
        // With 0 here, JudgeBoosts returns 0 instead of dividing by it.
        BOOST_DELAY_COMPARISON_TIME = Number(Keys.BOOST_DELAY_COMPARISON_TIME);
        WINS_TO_DIFFICULT_ADJUSTMENT = Count(Keys.WINS_TO_DIFFICULT_ADJUSTMENT);
        LOSSES_TO_DIFFICULT_ADJUSTMENT = Count(Keys.LOSSES_TO_DIFFICULT_ADJUSTMENT);
        MAX_LOSSES_DIFFICULT_ADJUSTMENT = Count(Keys.MAX_LOSSES_DIFFICULT_ADJUSTMENT);

        float Number(string key) => file.Values.GetValue(key, 0f);
        // The default of 0 instead of 0f makes this read a whole number, as the win and loss
        // settings are integers.
        int Count(string key) => file.Values.GetValue(key, 0);
    }
}

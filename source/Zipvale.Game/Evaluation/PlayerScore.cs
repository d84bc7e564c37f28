/*
 * Reads and writes four skill scores through the SaveManager, one key for each score. Load builds
 * a new object from what is stored, and later changes to its properties stay in memory until Save
 * runs. Both directions pass through a private helper that filters out NaN and infinity.
 */
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>How well a child drives, each skill from 0 to 1. Kept from race to race.</summary>
public sealed class PlayerScore
{
    /// <summary>
    /// The key ties a stored score to its property: after a rename, Load no longer finds the old
    /// score and gives the default.
    /// </summary>
    private const string TapKey = "PlayerTapScore";
    private const string BoostKey = "PlayerBoostScore";
    private const string JumpKey = "PlayerJumpScore";
    private const string InitialBoostKey = "PlayerInitialBoostScore";

    public float TapScore { get; set; }
    public float BoostScore { get; set; }
    public float JumpScore { get; set; }
    public float InitialBoostScore { get; set; }

    public static PlayerScore Load() =>
        new()
        {
            TapScore = Load(TapKey, PlayerEvaluationConfiguration.DEFAULT_TAP_SCORE),
            BoostScore = Load(BoostKey, PlayerEvaluationConfiguration.DEFAULT_BOOST_SCORE),
            JumpScore = Load(JumpKey, PlayerEvaluationConfiguration.DEFAULT_JUMP_SCORE),
            InitialBoostScore = Load(InitialBoostKey, PlayerEvaluationConfiguration.DEFAULT_INITIAL_BOOST_SCORE),
        };

    public void Save()
    {
        Save(TapKey, TapScore);
        Save(BoostKey, BoostScore);
        Save(JumpKey, JumpScore);
        Save(InitialBoostKey, InitialBoostScore);
    }

    /// <summary>
    /// NaN or infinity from storage gives the default, but a finite value outside 0 to 1 passes
    /// unchanged.
    /// </summary>
    private static float Load(string key, float defaultValue) =>
        SaveManager.Instance.Load(key, defaultValue) is var score && float.IsFinite(score) ? score : defaultValue;

    /// <summary>Ignores a score that is not finite, so that the last good one stays saved.</summary>
    private static void Save(string key, float score)
    {
        if (float.IsFinite(score))
        {
            SaveManager.Instance.Save(key, score);
        }
    }
}

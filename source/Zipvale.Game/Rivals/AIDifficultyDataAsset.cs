using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>How the computer drives at each level of difficulty, the easiest first.</summary>
public sealed class AIDifficultyDataAsset : DataAsset
{
    internal List<DifficultyLevelData> _difficultyLevelDatas = [];

    public IReadOnlyList<DifficultyLevelData> DifficultyLevelDatas => _difficultyLevelDatas;
}

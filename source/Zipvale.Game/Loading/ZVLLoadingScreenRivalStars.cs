using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Shows a rival's level as stars. The first star is the middle one; the others follow in pairs around it.</summary>
public class ZVLLoadingScreenRivalStars : Component
{
    /// <summary>For the levels 1 to 7: bit i shows star i.</summary>
    private static readonly int[] RIVAL_STAR_PATTERNS =
    [
        0b0000001,
        0b0000110,
        0b0000111,
        0b0011110,
        0b0011111,
        0b1111110,
        0b1111111,
    ];

    internal List<SceneObject> _rivalStars = [];

    public void InitRivalStars(int rivalLevel)
    {
        if (rivalLevel < 1 || rivalLevel > RIVAL_STAR_PATTERNS.Length)
        {
            return;
        }

        SceneObject.SetActive(true);
        for (var i = 0; i < _rivalStars.Count; i++)
        {
            _rivalStars[i].SetActive((RIVAL_STAR_PATTERNS[rivalLevel - 1] >> i & 1) == 1);
        }
    }
}

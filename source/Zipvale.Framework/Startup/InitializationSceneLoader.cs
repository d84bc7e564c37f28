using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Loads the scene that starts all modules, whatever scene the program begins with.</summary>
public static class InitializationSceneLoader
{
    public const string IsEnabledKey = "Initialization.SceneLoader.IsEnabled";

    private const int InitializationScene = 0;

    /// <summary>Kept in the preferences; anything but 1 counts as off.</summary>
    public static bool IsEnabled
    {
        get => Preferences.GetInt(IsEnabledKey, 1) == 1;
        set => Preferences.SetInt(IsEnabledKey, value ? 1 : 0);
    }

    /// <summary>Runs before the first scene is loaded.</summary>
    public static void InitializeOnLoad()
    {
        if (IsEnabled)
        {
            LoadScene(InitializationScene, LoadMode.Additive);
        }
    }

    public static void LoadScene(int buildIndex, LoadMode mode)
    {
        if (Scenes.Active.BuildIndex != buildIndex)
        {
            Scenes.Load(buildIndex, mode);
        }
    }
}

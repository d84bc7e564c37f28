using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Owns the button by which menus lead to the maker's other apps. There is no button to show yet.</summary>
public class TavroNetworkHubButtonManager : SubjectObserver
{
    private static TavroNetworkHubButtonManager? s_instance;

    /// <summary>The hub is about to cover the menu.</summary>
    public event Action? TavroNetworkHubButtonOpening;

    /// <summary>The hub that the button opened has closed.</summary>
    public event Action? TavroNetworkHubButtonFinished;

    public static TavroNetworkHubButtonManager Instance
    {
        get
        {
            if (s_instance == null)
            {
                var holder = new SceneObject(nameof(TavroNetworkHubButtonManager));
                holder.KeepAcrossScenes();
                s_instance = holder.AddComponent<TavroNetworkHubButtonManager>();
            }

            return s_instance;
        }
    }

    /// <summary>Asking never creates one.</summary>
    public static bool IsInstanceNull => s_instance == null;

    /// <summary>Null until the hub has started.</summary>
    public DynamicConfiguration? Configuration { get; set; }

    /// <summary>Asks for the button at a location; it shows where the configuration allows it.</summary>
    public void ShowHubButton(string location, Transform? parent) { }

    /// <param name="clearCache">Also forget the location, so that the button does not come back by itself.</param>
    public void RemoveTavroNetworkHubButton(bool clearCache) { }

    public void OpenTavroNetworkHub() => TavroNetworkHubButtonOpening?.Invoke();

    public void OnTavroNetworkHubButtonFinished() => TavroNetworkHubButtonFinished?.Invoke();
}

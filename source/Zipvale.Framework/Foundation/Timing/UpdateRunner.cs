using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A hidden component that exists for the whole run and forwards its frame callbacks to subscribers. New code uses
/// <see cref="FrameLoopHooks"/>.
/// </summary>
public sealed class UpdateRunner : Component
{
    private static UpdateRunner? s_instance;

    static UpdateRunner() =>
        Application.WorldEmptied += static () => (UpdateCallback, AfterFrameUpdateCallback) = (null, null);

    public static event Action? UpdateCallback;

    /// <summary>Raised in each frame after all components have been updated.</summary>
    public static event Action? AfterFrameUpdateCallback;

    public static UpdateRunner Instance
    {
        get
        {
            CreateInstance();
            return s_instance!;
        }
    }

    /// <summary>Called before the first scene is loaded.</summary>
    public static void CreateInstance()
    {
        if (s_instance != null)
        {
            return;
        }

        s_instance = Scenes.FindComponent<UpdateRunner>();
        if (s_instance == null)
        {
            var holder = new SceneObject(nameof(UpdateRunner)) { IsHidden = true };
            s_instance = holder.AddComponent<UpdateRunner>();
            holder.KeepAcrossScenes();
        }
    }

    protected override void Update()
    {
        base.Update();
        UpdateCallback?.Invoke();
    }

    protected override void AfterFrameUpdate()
    {
        base.AfterFrameUpdate();
        AfterFrameUpdateCallback?.Invoke();
    }
}

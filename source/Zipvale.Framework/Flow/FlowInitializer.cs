using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Sets up the flow: its graph, back button, loading screen and overlay.</summary>
public sealed class FlowInitializer : ModuleInitializer<FlowSettings>
{
    public static IHardwareButton CreateBackButton()
    {
        var button = BackButton.Create();
        // The active scene may be unloaded, the button must not.
        button.SceneObject.KeepAcrossScenes();
        return button;
    }

    protected override void InitializeModule()
    {
        var flow = FlowManager.Instance;
        flow.SetBackButton(CreateBackButton());
        flow.LoadingScreenTemplate = Settings.LoadingScreen;
        flow.OverlayTemplate = Settings.Overlay;
        flow.IsCloudSyncOnSceneChangeEnabled = Settings.IsCloudSyncOnSceneChangeEnabled;
        flow.Initialize(Settings.FlowResourcePath, Settings.FlowOverridesResourcePath, Settings.InitialViewKey);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !FlowManager.IsInstanceNull;
}

/// <summary>Opens the first view, once everything has started.</summary>
public sealed class FlowPostInitializationAction : ScriptableAction
{
    public override void Invoke()
    {
        if (FlowManager.IsInstanceNull)
        {
            return;
        }

        if (FlowManager.Instance.Views.Count == 0)
        {
            Application.Fail("The game has no screens: its file XML/Flow.xml is missing or damaged.");
            return;
        }

        FlowManager.Instance.LaunchFromScene(Scenes.Active, useLoading: true);
    }
}

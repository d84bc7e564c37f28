namespace Zipvale.Framework;

/// <summary>Makes the web view's manager early, so that the served domain lists are there before the first page opens.</summary>
public sealed class WebViewsInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        NativeWebViewManager.PrewarmInstance();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}

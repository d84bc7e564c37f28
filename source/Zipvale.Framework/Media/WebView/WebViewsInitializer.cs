namespace Zipvale.Framework;

/// <summary>
/// Creates the web view's manager early, so that it has loaded the domain lists before the first page opens.
/// </summary>
public sealed class WebViewsInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        NativeWebViewManager.PrewarmInstance();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}

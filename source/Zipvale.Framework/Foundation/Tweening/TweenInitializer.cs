namespace Zipvale.Framework;

/// <summary>The start-up step of the tweens, which need no initialization.</summary>
public sealed class TweenInitializer : ModuleInitializer
{
    protected override void InitializeModule() => OnSuccess();

    protected override bool IsModuleInitialized() => true;
}

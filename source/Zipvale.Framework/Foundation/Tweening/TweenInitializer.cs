namespace Zipvale.Framework;

/// <summary>Gives the tweens their place in the program's start. They need no preparation.</summary>
public sealed class TweenInitializer : ModuleInitializer
{
    protected override void InitializeModule() => OnSuccess();

    protected override bool IsModuleInitialized() => true;
}

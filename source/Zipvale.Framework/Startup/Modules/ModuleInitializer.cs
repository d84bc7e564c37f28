using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Starts one module of the framework. This fails if a module that it depends on has not started.</summary>
public abstract class ModuleInitializer : ScriptableInitializer
{
    internal List<ModuleInitializer?> Dependencies = [];

    public virtual bool IsEnabled => true;

    /// <summary>A module whose service was removed no longer counts as initialized.</summary>
    public override bool IsInitialized => base.IsInitialized && IsModuleInitialized();

    public override void Initialize()
    {
        try
        {
            AttemptInitialization();
        }
        catch (Exception exception)
        {
            if (HaltOnFailure)
            {
                Zazoriv.LogException(exception, this);
                Application.Fail(exception);
            }
            else
            {
                Zazoriv.LogWarning(exception is ApplicationException ? exception.Message : exception.ToString(), this);
            }

            OnFailure();
        }
    }

    /// <summary>
    /// Starts the module. It must report with <see cref="ScriptableInitializer.OnSuccess"/>,
    /// <see cref="ScriptableInitializer.OnFailure"/> or <see cref="Fail"/>; the first two can also be called in a later
    /// frame.
    /// </summary>
    protected abstract void InitializeModule();

    /// <summary>Whether the module's service exists now.</summary>
    protected abstract bool IsModuleInitialized();

    [DoesNotReturn]
    protected void Fail(string? reason) =>
        throw new ApplicationException(string.IsNullOrEmpty(reason) ? GetType().Name : $"{GetType().Name}: {reason}");

    public static bool IsInitializationComplete(IEnumerable<ModuleInitializer?>? initializers) =>
        GetUninitialized(initializers).Count == 0;

    public static List<ModuleInitializer> GetUninitialized(IEnumerable<ModuleInitializer?>? initializers) =>
        [.. Present(initializers).Where(static initializer => !initializer.IsInitialized)];

    public static List<string> GetTypeNames(IEnumerable<ModuleInitializer?>? initializers) =>
        [.. Present(initializers).Select(static initializer => initializer.GetType().Name)];

    private void AttemptInitialization()
    {
        if (!IsInitializationComplete(Dependencies))
        {
            var names = string.Join(", ", GetTypeNames(GetUninitialized(Dependencies)));
            Fail($"Uninitialized dependencies ({names}).");
        }

        if (IsInitialized)
        {
            OnSuccess();
            return;
        }

        if (!IsEnabled)
        {
            Fail("Module is disabled.");
        }

        InitializeModule();
    }

    private static IEnumerable<ModuleInitializer> Present(IEnumerable<ModuleInitializer?>? initializers) =>
        (initializers ?? []).Where(static initializer => initializer != null)!;
}

/// <summary>Starts a module with settings: those in the framework settings, or else the default ones.</summary>
public abstract class ModuleInitializer<T> : ModuleInitializer
    where T : ModuleSettings, new()
{
    /// <summary>Set while the asset is active.</summary>
    public T Settings { get; private set; } = null!;

    public override bool IsEnabled => IsModuleEnabled(Settings, true);

    protected override void OnActivated()
    {
        base.OnActivated();
        var framework = FrameworkSettings.Instance;
        var settings = framework == null ? null : framework.Get<T>();
        Settings = settings != null ? settings : Create<T>();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Settings = null!;
    }

    protected static bool IsModuleEnabled(ModuleSettings? settings, bool defaultValue) =>
        settings == null ? defaultValue : settings.IsEnabled;
}

using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using Zipvale.Content;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.WholeGame;

/// <summary>Reads the static fields of all code above the engine, which itself keeps caches and device state.</summary>
internal static class StaticState
{
    /// <summary>What may differ after a run, by class and field.</summary>
    private static readonly HashSet<string> s_lasting =
    [
        // Set anew by each start.
        "AgeGateInitializer.Configuration",
        "LegalRequirementsManager.Configuration",
        "AppDistributionPlatform.s_config",
        "SettingsConfiguration.ResetHandler",
        "ValidatedTime.s_referenceTime",
        "ValidatedTime.s_referenceTimestamp",
        // Subscriptions and hidden components that last as long as the process.
        "ActivityTouchEventProxy.TouchCancelled",
        "ApplicationPauseHelper.PauseChanged",
        "PauseManager.Paused",
        "PauseManager.Resumed",
        "TrackAttachedEventController.s_instance",
        "TrackController.s_instance",
        "UpdateRunner.s_instance",
        // Caches and counters.
        "AndroidStylus.s_activity",
        "Context.s_nextContextId",
        "DelayCall.s_timeDelayedCalls",
        "EngineRacingStats.s_CardLevelToBoostMaxVelocityIncrease",
        "EngineRacingStats.s_CardLevelToLandingBoostDurationIncrease",
        "EngineRacingStats.s_CardLevelToTapMaxVelocityIncrease",
        "EngineRacingStats.s_TachometerZonesToInitialBoostVelocity",
        "ModelMove.s_files",
        "SyncAddressableAssets.Ready",
        "TavroJson.LastDecode",
        "TimeDelayedCall.s_nextID",
        "TrackLayer.s_layerCount",
        "TypeSafeEnum.s_typeDictionary",
    ];

    /// <summary>Returns the value of each field by name, or the number of items of a collection.</summary>
    public static SortedDictionary<string, string> Read()
    {
        const BindingFlags Statics =
            BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var values = new SortedDictionary<string, string>(StringComparer.Ordinal);
        Type[] layers = [typeof(FlowManager), typeof(ApplicationServices), typeof(GameStart)];
        foreach (var type in layers.SelectMany(static layer => layer.Assembly.GetTypes()))
        {
            // Skips the compiler's caches of lambdas.
            if (type.ContainsGenericParameters || type.Name[0] == '<')
            {
                continue;
            }

            foreach (var field in type.GetFields(Statics).Where(static field => !field.IsLiteral))
            {
                var name = $"{type.Name}.{field.Name.Replace("<", "").Replace(">k__BackingField", "")}";
                if (!s_lasting.Contains(name))
                {
                    RuntimeHelpers.RunClassConstructor(type.TypeHandle);
                    values[$"{type.Namespace}.{name}"] = Describe(field.GetValue(null));
                }
            }
        }

        return values;
    }

    private static string Describe(object? value) =>
        value switch
        {
            null or EngineObject { IsDestroyed: true } => "nothing",
            Delegate callbacks => $"{callbacks.GetInvocationList().Length} callbacks",
            ICollection items => $"{items.Count} items",
            string or ValueType => $"{value}",
            _ => value.GetType().Name,
        };
}

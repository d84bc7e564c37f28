namespace Zipvale.Framework;

/// <summary>The configuration of one button effect.</summary>
public sealed class ButtonEffectsSettings(Hashtable? table)
{
    private readonly bool? _useAgeGate = table?.GetValue<object?>(Keys.UseAgeGate, null) as bool?;

    public static class Keys
    {
        public const string FlowAction = "FlowAction";
        public const string UseAgeGate = "UseAgeGate";
    }

    /// <summary>The flow action that replaces the effect's own; empty if the effect keeps its own action.</summary>
    public string FlowAction { get; } = table?.GetValue<string?>(Keys.FlowAction, null) ?? "";

    /// <summary>Overwrites the value if the configuration has one.</summary>
    public void UseAgeGate(ref bool currentValue) => currentValue = _useAgeGate ?? currentValue;
}

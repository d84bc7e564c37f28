namespace Zipvale.Framework;

/// <summary>Settings that may differ between players.</summary>
public abstract class FilterableConfiguration : DynamicConfiguration;

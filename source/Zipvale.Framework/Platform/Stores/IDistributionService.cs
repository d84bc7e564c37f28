namespace Zipvale.Framework;

/// <summary>The store from which the program came; a <see cref="DistributionService"/> opens its pages.</summary>
public interface IDistributionService;

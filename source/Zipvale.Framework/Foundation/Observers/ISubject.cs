namespace Zipvale.Framework;

/// <summary>What a notification names as its source.</summary>
public interface ISubject;

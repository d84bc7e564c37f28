namespace Zipvale.Framework;

/// <summary>The source of a notification.</summary>
public interface ISubject;

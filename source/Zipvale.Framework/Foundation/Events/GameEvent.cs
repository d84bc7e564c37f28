namespace Zipvale.Framework;

/// <summary>The kinds of game event. Games declare their own in addition to the sample.</summary>
public class GameEvent : TypeSafeEnum
{
    public static readonly GameEvent OnGameEventExample1 = new();
}

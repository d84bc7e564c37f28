namespace Zipvale.Framework;

/// <summary>Something that can happen in a game. Games declare their own beside the sample.</summary>
public class GameEvent : TypeSafeEnum
{
    public static readonly GameEvent OnGameEventExample1 = new();
}

using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The year of birth that was given at a gate.</summary>
public sealed class UserInfo
{
    public static class SaveManagerKeys
    {
        public const string BirthYear = "BIRTHYEAR";
    }

    /// <summary>The age from which a player is an adult. While it is 0, every player counts as under age.</summary>
    public int AdulthoodAge { get; set; }

    public int BirthYear { get; set; }

    public int Age => GetAgeInYears(BirthYear);

    public bool IsUnderage => AdulthoodAge < 1 || Age < AdulthoodAge;

    public static int GetAgeInYears(int birthYear) =>
        birthYear < 0
            ? throw new ArgumentException("birthYear cannot be negative.")
            : Math.Max(Time.LocalNow.Year - birthYear, 0);

    public void Load(SaveManager manager)
    {
        ArgumentNullException.ThrowIfNull(manager);
        BirthYear = manager.Load(SaveManagerKeys.BirthYear, 0);
    }

    public void Save(SaveManager manager)
    {
        ArgumentNullException.ThrowIfNull(manager);
        manager.Save(SaveManagerKeys.BirthYear, BirthYear);
    }
}

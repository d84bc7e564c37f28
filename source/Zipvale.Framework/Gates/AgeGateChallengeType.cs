namespace Zipvale.Framework;

/// <summary>The kinds of challenge that a gate can show.</summary>
public enum AgeGateChallengeType
{
    Default = 0,
    Age = 1,
    BirthYear = 2,
    Multiplication = 3,
    Sequence = 4,
    Shape = 5,
    CustomMixedAudienceGate = 6,
    ShapeImage = 7,
    AccessCode = 8,
    ExitGate = 9,
    ExitShapeImage = 10,
    YearDropdownGate = 11,
}

namespace Zipvale.Framework;

public static class MathExtensions
{
    public static double Truncate(double value) => Math.Truncate(value);

    /// <summary>Rounds, in spite of its name. Halves are rounded away from zero.</summary>
    public static float TruncateToTwoDecimals(float value) =>
        (float)Math.Round(value, 2, MidpointRounding.AwayFromZero);

    public static float TruncateTwoDecimalsNoRounding(float value) => MathF.Truncate(value * 100) / 100;
}

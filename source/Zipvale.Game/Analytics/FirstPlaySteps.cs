using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Reports the steps of a child's first race to analytics, each only once.</summary>
public static class FirstPlaySteps
{
    public static void Log(GameEnums.eTelemetryFtuxSteps step)
    {
        var key = $"TELEMETRY_FTUX_{step}";
        if (!SaveManager.Instance.Load(key, false))
        {
            Telemetry.FTUX_Solo_Steps(step.ToString());
            SaveManager.Instance.Save(key, true);
        }
    }
}

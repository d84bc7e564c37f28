using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Reports each step of a child's first race to analytics, once ever.</summary>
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

namespace Zipvale.Framework;

/// <summary>Logs verbose lines for debugging cloud saving.</summary>
public sealed class CloudSavingLogger(string zazorivTag)
{
    public bool DisplayLogs { get; set; }

    public void Log(string message)
    {
        if (DisplayLogs)
        {
            Zazoriv.Log(zazorivTag, message);
        }
    }
}

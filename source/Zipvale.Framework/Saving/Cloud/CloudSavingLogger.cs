namespace Zipvale.Framework;

/// <summary>Logs the lines that only somebody who debugs cloud saving wants to see.</summary>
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

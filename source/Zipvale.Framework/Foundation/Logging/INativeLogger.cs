namespace Zipvale.Framework;

/// <summary>A logger on the device's side.</summary>
public interface INativeLogger
{
    void Log(string tag, string message);
}

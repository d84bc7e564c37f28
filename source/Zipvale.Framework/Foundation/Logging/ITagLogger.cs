namespace Zipvale.Framework;

/// <summary>A logger that can silence single tags.</summary>
public interface ITagLogger
{
    bool IsTagEnabled(string tag);
    void SetTagEnabled(string tag, bool isEnabled);
}

namespace Zipvale.Framework;

/// <summary>Opens an address with whichever app handles it.</summary>
public interface IUriHandler
{
    void Open(string uri);
}

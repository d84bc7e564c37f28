/*
 * Reads key ids and a hash from a JSON text asset and tells whether they belong together. The
 * constructor reads the asset, Load computes a digest of the salt and the ids joined in file
 * order, and SecuritySignMatch compares the two. Load must therefore run before SecuritySignMatch,
 * or there is no match.
 */
using Zipvale.Engine;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>A service's built-in list of key ids, with a salted digest that shows whether the list was altered.</summary>
public sealed class MasterKey
{
    private readonly KeyInfo? _liveKeysInfo;
    private string _computedHash = "";

    public MasterKey(string? path)
    {
        // A missing path or asset leaves no key info: IsSupported is false and AppKeys is empty.
        if (!string.IsNullOrEmpty(path) && Resources.Exists(path) && Resources.Load<TextAsset>(path) is { } file)
        {
            var table = TavroJson.JSONDecode(file.Text) as Hashtable ?? [];
            _liveKeysInfo = new KeyInfo(table.GetTexts(Keys.IDs) ?? [], table.GetText(Keys.HASH));
        }
    }

    public bool IsSupported => _liveKeysInfo is not null;
    public IReadOnlyList<string> AppKeys => _liveKeysInfo?.Ids ?? [];

    public void Load(string salt)
    {
        if (AppKeys.Count > 0)
        {
            _computedHash = AdKeyEncryption.SHA1HashStringForUTF8String(salt, string.Concat(AppKeys));
        }
    }

    public bool SecuritySignMatch()
    {
        // The comparison is case-sensitive and the computed digest is lower-case hex, so the
        // file's hash must be lower case too.
        if (_liveKeysInfo is { Hash.Length: > 0 } && _liveKeysInfo.Hash == _computedHash)
        {
            return true;
        }

        LogMessage(eLevel.ERROR, "Security Sign did not Match");
        return false;
    }

    public static class Keys
    {
        public const string IDs = "ids";
        public const string HASH = "hash";
    }

    private sealed record KeyInfo(List<string> Ids, string Hash);
}

/*
 * Checks that a key matches when the file's hash is the SHA-512 digest of its ids, joined in file
 * order, followed by the salt. Each test builds the key from a resource path, loads it with a salt
 * and then reads both flags.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Advertising;

public class MasterKeyTests : WorldTest
{
    private const string Path = "MasterKeys/test";

    /// <summary>The published SHA-512 digest of "abc".</summary>
    private const string Digest =
        "ddaf35a193617abacc417349ae20413112e6fa4e89a97ea20a9eeee64b55d39a"
        + "2192992a274fc1a836ba3c23a3feebbd454d4423643ce80e2a9ac94fa54ca49f";

    /// <summary>
    /// The first row hashes "abc". Swapped ids give "bac" and the other salt gives "abd", so
    /// neither fits the digest. Even cut-off JSON leaves IsSupported true, because the asset
    /// exists.
    /// </summary>
    [Theory]
    [InlineData($$"""{"ids": ["a", "b"], "hash": "{{Digest}}"}""", "c", true)]
    [InlineData($$"""{"ids": ["b", "a"], "hash": "{{Digest}}"}""", "c", false)]
    [InlineData($$"""{"ids": ["a", "b"], "hash": "{{Digest}}"}""", "d", false)]
    [InlineData("""{"ids": [], "hash": ""}""", "c", false)]
    [InlineData("{\"ids", "c", false)]
    public void OnlyTheIdsThatWereSignedWithTheSaltMatch(string file, string salt, bool matches)
    {
        Resources.Register(Path, () => new TextAsset(file));
        var key = new MasterKey(Path);
        // Withdrawn before Load, so the key must have fetched its asset in the constructor.
        Resources.Withdraw(Path);
        key.Load(salt);
        Assert.Equal((true, matches), (key.IsSupported, key.SecuritySignMatch()));
    }

    [Fact]
    public void WithoutAFileNothingMatches()
    {
        var key = new MasterKey(Path);
        key.Load("c");
        Assert.Equal((false, false), (key.IsSupported, key.SecuritySignMatch()));
    }
}

/*
 * Covers version numbers, the lookup of module metadata and the XML file that holds a module's
 * versions. Versions are parsed from text and compared through their conversions to string and
 * Version. The XML test loads a temporary file, edits it through properties and compares the
 * resulting document in memory.
 */
using System.Xml;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class MetadataTests : WorldTest
{
    /// <summary>
    /// A number after an underscore replaces the version, so 2.5.0_123 becomes 123.0, while a
    /// suffix such as rc1 is dropped. A lone number gets ".0" when a suffix follows, as in 7_x, but
    /// "5" by itself is not accepted and gives 0.0, as does a dangling hyphen.
    /// </summary>
    [Theory]
    [InlineData("1.2.3-dev", "1.2.3", true)]
    [InlineData("2.5.0_123", "123.0", false)]
    [InlineData("2.5.0_rc1", "2.5.0", false)]
    [InlineData("1.2.3-", "0.0", false)]
    [InlineData("5", "0.0", false)]
    [InlineData("7_x", "7.0", false)]
    [InlineData("", "0.0", false)]
    public void VersionsAreReadLeniently(string text, string value, bool isDev)
    {
        var version = SerializableVersion.Parse(text);
        Assert.Equal((value, isDev), (version.Value, version.IsDev));
        Assert.Equal(isDev ? value + "-dev" : value, version);
        // Conversion to Version drops the dev mark, which the string form keeps.
        Assert.Equal(Version.Parse(value), (Version?)version);
    }

    /// <summary>
    /// A version that was never set converts to null and not to 0.0.
    /// </summary>
    [Fact]
    public void AnEmptyVersionIsNone() => Assert.Null((Version?)new SerializableVersion());

    [Fact]
    public void ModulesAreFoundWhateverTheCase()
    {
        var metadata = DataAsset.Create<ProjectMetadata>();
        // Asking before any modules are assigned gives null.
        Assert.Null(metadata.GetModuleMetadata("flow"));
        var module = new ModuleMetadata("Flow", SerializableVersion.Parse("1.2"), new SerializableVersion());
        // The null entry checks that the search steps over gaps in the list.
        metadata.ModulesMetadata = [null, module];
        Assert.Same(module, metadata.GetModuleMetadata("flow"));
        Assert.Throws<ArgumentException>("module", () => metadata.GetModuleMetadata(""));
    }

    [Fact]
    public void AVersionFileChangesOnlyWhatItContains()
    {
        var path = Path.GetTempFileName();
        try
        {
            File.WriteAllText(path, """<module name="Flow" version="1.0"><notes/></module>""");
            var file = new VersionXmlFile();
            // Reading a property needs a loaded document, so this must come before Load.
            Assert.Throws<ArgumentNullException>(() => file.Name);
            file.Load(path);
            (file.Version, file.SdkVersion) = ("1.1", "9");
            // SdkVersion has no attribute in the file, so setting it adds nothing and it still
            // reads as null. Version exists and is changed.
            Assert.Equal(("Flow", "1.1", null), (file.Name, file.Version, file.SdkVersion));
            Assert.Equal("""<module name="Flow" version="1.1"><notes /></module>""", file.Document.OuterXml);
        }
        finally
        {
            File.Delete(path);
        }
    }
}

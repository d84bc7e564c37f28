using System.Text.Json;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Configuration;

public class BuiltInDocumentTests
{
    /// <summary>
    /// An empty document would be treated as missing. The test uses a strict parser, because the game's is lenient.
    /// </summary>
    [Fact]
    public void EachHoldsSomething() =>
        Assert.All(
            Directory.GetFiles(Path.Combine(ProgramFolders.Assets[0], JsonFile.ResourcesFilePath)),
            static file =>
            {
                using var document = JsonDocument.Parse(File.ReadAllText(file));
                Assert.NotEmpty(document.RootElement.EnumerateObject());
            }
        );
}

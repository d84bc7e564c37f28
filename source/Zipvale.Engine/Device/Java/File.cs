/*
 * Answers whether a path exists, as a file or a folder.
 */
namespace Zipvale.Engine.Java;

[JavaClass("java.io.File")]
internal sealed class File(string path)
{
    public bool exists() => System.IO.File.Exists(path) || Directory.Exists(path);
}

namespace Zipvale.Workshop.Packer;

/// <summary>Replaces files atomically: a program may be reading the old one.</summary>
internal static class SafeOutput
{
    public static void Write(string file, Action<Stream> write)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var unfinished = file + ".new";
        using (var stream = File.Create(unfinished))
        {
            write(stream);
        }

        File.Move(unfinished, file, overwrite: true);
    }
}

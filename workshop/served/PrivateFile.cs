using System.Text;

namespace Zipvale.Workshop.Server;

/// <summary>Files that only their owner can read, and that are whole even if the server is killed.</summary>
public static class PrivateFile
{
    public static void Write(string path, string text)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
        {
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }

        using (var file = new FileStream(path + ".new", options))
        {
            file.Write(Encoding.UTF8.GetBytes(text));
        }

        File.Move(path + ".new", path, overwrite: true);
    }

    /// <summary>Removes all access rights to a file or folder except its owner's.</summary>
    public static void Close(string path)
    {
        if (!OperatingSystem.IsWindows())
        {
            const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
            File.SetUnixFileMode(path, File.GetUnixFileMode(path) & Owner);
        }
    }

    /// <summary>Returns the file's text, and creates the file if it does not exist.</summary>
    public static string ReadOrCreate(string path, Func<string> create)
    {
        if (!File.Exists(path))
        {
            Write(path, create());
        }

        return File.ReadAllText(path);
    }
}

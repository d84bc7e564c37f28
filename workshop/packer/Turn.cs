namespace Zipvale.Workshop.Packer;

/// <summary>A lock that lets only one packer work on a folder, because several builds may run at once.</summary>
internal static class Turn
{
    private static readonly TimeSpan s_pause = TimeSpan.FromMilliseconds(50);

    public static FileStream Wait(string file)
    {
        while (true)
        {
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (File.Exists(file))
            {
                Thread.Sleep(s_pause);
            }
        }
    }
}

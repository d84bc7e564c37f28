/*
 * Picks a step by the first argument and the number of those after it, and exits with 1 after
 * printing the usage if none fits. Effects and scores both go through WriteAll, which renders and
 * saves them.
 */
using Zipvale.Workshop.Sounds;
using Zipvale.Workshop.Sounds.Effects;
using Zipvale.Workshop.Sounds.Music;
using Zipvale.Workshop.Sounds.Synthesis;

// The steps that the script "make" puts together.
switch (args)
{
    case ["effects", var folder, var word]:
        WriteAll(folder, Effect.All.Where(effect => effect.Name.Contains(word)), effect => effect.Render());
        return 0;
    case ["scores", var scores, var folder, var word]:
        WriteAll(folder, Directory.GetFiles(scores, $"*{word}*.txt"), Recording.Of);
        return 0;
    case ["levels", .. var files]:
        Levels.Print(files);
        return 0;
    default:
        Console.Error.WriteLine("effects FOLDER WORD | scores SCORES FOLDER WORD | levels WAV...");
        return 1;
}

// Renders up to four sounds at once, so `render` must not change state shared between them. One
// sound may yield several files, and equal names would overwrite each other.
static void WriteAll<T>(
    string folder,
    IEnumerable<T> sounds,
    Func<T, IEnumerable<(string Name, float[][] Channels)>> render
) =>
    Parallel.ForEach(
        sounds,
        new ParallelOptions { MaxDegreeOfParallelism = 4 },
        sound =>
        {
            foreach (var (name, channels) in render(sound))
                WaveFile.Write(Path.Combine(folder, name + ".wav"), channels);
        }
    );

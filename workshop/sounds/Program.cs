using Zipvale.Workshop.Sounds;
using Zipvale.Workshop.Sounds.Effects;
using Zipvale.Workshop.Sounds.Music;
using Zipvale.Workshop.Sounds.Synthesis;

switch (args)
{
    case ["effects", var folder, var part]:
        Parallel.ForEach(
            Effect.All.Where(effect => effect.Name.Contains(part, StringComparison.OrdinalIgnoreCase)),
            new ParallelOptions { MaxDegreeOfParallelism = 4 },
            effect => WaveFile.Write(Path.Combine(folder, effect.Name + ".wav"), effect.Render())
        );
        return 0;
    case ["score", var score, var midi]:
        Console.WriteLine(Score.Read(score).WriteTo(midi));
        return 0;
    case ["music", var recording, var length, var loudness, var result]:
        Recording.Finish(recording, double.Parse(length), double.Parse(loudness), result);
        return 0;
    case ["levels", .. var files]:
        Levels.Print(files);
        return 0;
    default:
        Console.Error.WriteLine(
            "effects FOLDER PART | score FILE MIDI | music WAV SECONDS LOUDNESS WAV | levels WAV..."
        );
        return 1;
}

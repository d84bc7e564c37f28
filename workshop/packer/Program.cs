using Zipvale.Workshop.Packer;

if (args is not [var pictures, var target])
{
    Console.Error.WriteLine("Packer PICTURES TARGET: makes atlases and textures of a folder's pictures.");
    return 2;
}

Directory.CreateDirectory(target);
using var alone = Turn.Wait(Path.Combine(target, "pictures.lock"));
var catalogue = new Catalogue(Path.Combine(target, "pictures.txt"));
var jobs = Job.FindAll(pictures, target);
catalogue.Forget(jobs);
var due = jobs.FindAll(job => !catalogue.IsCurrent(job));
var failures = 0;

// The largest jobs start first, so that none of them still runs alone at the end.
due.Sort(static (a, b) => b.SourceSize.CompareTo(a.SourceSize));
Parallel.ForEach(
    due,
    job =>
    {
        try
        {
            catalogue.Note(job, job.Run());
        }
        catch (InvalidDataException exception)
        {
            // MSBuild reports lines of this form as build errors.
            Console.Error.WriteLine($"{job.Folder}: error PICTURE: {exception.Message}");
            Interlocked.Increment(ref failures);
        }
    }
);
catalogue.Save();
return failures == 0 ? 0 : 1;

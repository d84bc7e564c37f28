using Zipvale.Content.Voices;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Voices;

public class LinesTests : WorldTest
{
    [Fact]
    public void EveryLineIsRecordedAndEveryRecordingHasItsLine()
    {
        new Lines().Register();
        var recorded = Directory.GetFiles(Path.Combine(Resources.Folders[0], "Audio/VO/en"));
        Assert.Equal(recorded.Select(Path.GetFileNameWithoutExtension).Order(), Lines.Names.Order());
        Assert.All(Lines.Names, static name => Assert.NotNull(Resources.Load<Voiceover>(Lines.Path + name)));
    }
}

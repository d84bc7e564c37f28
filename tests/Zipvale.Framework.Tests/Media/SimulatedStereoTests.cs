using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Media;

public class SimulatedStereoTests : WorldTest
{
    [Fact]
    public void TheRightSideComesLaterByTheLengthOfTheFirstBlock()
    {
        var filter = new SceneObject("Wide").AddComponent<SimulatedStereoAudio>();
        Assert.Equal([1, 1], Process(1, 1));
        Assert.Equal([2, 1], Process(2, 2));
        filter.IsEnabled = false;
        Assert.Equal([3, 3], Process(3, 3));
        filter.IsEnabled = true;
        Assert.Equal([4, 2], Process(4, 4));
        Assert.Equal([5, 6, 4, 5], Process(5, 6, 5, 6));
        Assert.Equal([7, 6], Process(7, 7));

        float[] Process(params float[] samples)
        {
            var half = samples.Length / 2;
            filter.Process(samples.AsSpan(0, half), samples.AsSpan(half));
            return samples;
        }
    }
}

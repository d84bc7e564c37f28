using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Media;

public class SimulatedStereoTests : WorldTest
{
    [Fact]
    public void TheRightSideComesOneBlockLater()
    {
        var filter = new SceneObject("Wide").AddComponent<SimulatedStereoAudio>();
        Assert.Equal([1, 1], Process(1, 1));
        Assert.Equal([2, 1], Process(2, 2));
        filter.IsEnabled = false;
        Assert.Equal([3, 3], Process(3, 3));
        filter.IsEnabled = true;
        Assert.Equal([4, 2], Process(4, 4));
        // A block of another length resets the filter.
        Assert.Equal([5, 5, 5, 5], Process(5, 5, 5, 5));

        float[] Process(params float[] samples)
        {
            var half = samples.Length / 2;
            filter.Process(samples.AsSpan(0, half), samples.AsSpan(half));
            return samples;
        }
    }
}

using System.Numerics;

namespace Zipvale.Engine;

/// <summary>The effect of <see cref="Transform.AtFullSize"/>, which ends when this is disposed.</summary>
public readonly struct FullSize : IDisposable
{
    private readonly List<(Transform Transform, Vector3 Scale)>? _shrunk;

    internal FullSize(Transform transform)
    {
        for (var above = transform; above is not null; above = above.Parent)
        {
            if (above.LocalScale is var scale && scale.WithoutZeros() is var full && full != scale)
            {
                (_shrunk ??= []).Add((above, scale));
                above.ScaleForMeasuring(full);
            }
        }
    }

    /// <summary>Keeps a scale that was set meanwhile, for example by a listener.</summary>
    public void Dispose() =>
        _shrunk?.ForEach(static shrunk =>
        {
            if (shrunk.Transform.LocalScale == shrunk.Scale.WithoutZeros())
            {
                shrunk.Transform.ScaleForMeasuring(shrunk.Scale);
            }
        });
}

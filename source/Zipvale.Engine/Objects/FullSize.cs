namespace Zipvale.Engine;

/// <summary>The effect of <see cref="Transform.AtFullSize"/>, which ends when this is disposed.</summary>
public readonly struct FullSize : IDisposable
{
    private readonly List<Transform>? _grown;

    internal FullSize(Transform transform)
    {
        for (var above = transform; above is not null; above = above.Parent)
        {
            if (!above.IsAtFullSize && above.LocalScale != above.LocalScale.WithoutZeros())
            {
                above.IsAtFullSize = true;
                (_grown ??= []).Add(above);
            }
        }
    }

    public void Dispose() => _grown?.ForEach(static transform => transform.IsAtFullSize = false);
}

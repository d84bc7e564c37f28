using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The name of an animator's parameter, with its cached hash.</summary>
[Serializable]
public sealed class AnimatorParameter
{
    private readonly string _name;
    private readonly int _hash;

    public AnimatorParameter()
        : this("") { }

    public AnimatorParameter(string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        (_name, _hash) = (name, Animator.HashOf(name));
    }

    public string Name => _name;

    public static implicit operator int(AnimatorParameter parameter) => parameter._hash;
}

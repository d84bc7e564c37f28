using Zipvale.Engine;

namespace Zipvale.Framework;

public interface IInvocable
{
    void Invoke();
}

/// <summary>An action as a data asset, such as one that runs after the program's start.</summary>
public abstract class ScriptableAction : DataAsset, IInvocable
{
    public abstract void Invoke();
}

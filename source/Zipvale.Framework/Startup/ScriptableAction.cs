using Zipvale.Engine;

namespace Zipvale.Framework;

public interface IInvocable
{
    void Invoke();
}

/// <summary>Something to do that can be listed where things are authored, such as what follows the program's start.</summary>
public abstract class ScriptableAction : DataAsset, IInvocable
{
    public abstract void Invoke();
}

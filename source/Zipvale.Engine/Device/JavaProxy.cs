using System.Reflection;
using System.Runtime.ExceptionServices;

namespace Zipvale.Engine;

/// <summary>
/// An object of the game that Java code calls back, under the name of the Java interface that it implements. Its
/// public methods have the names of that interface.
/// </summary>
public abstract class JavaProxy(string interfaceName)
{
    public string InterfaceName { get; } = interfaceName;

    /// <summary>Calls a method in the next frame; may be called from any thread.</summary>
    internal void CallBack(string method, params object?[] arguments) =>
        MainThread.Post(() =>
        {
            var found =
                GetType().GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
                ?? throw new JavaException($"{GetType().Name} has no {method} for {InterfaceName}.");
            try
            {
                found.Invoke(this, arguments);
            }
            catch (TargetInvocationException exception)
            {
                ExceptionDispatchInfo.Throw(exception.InnerException!);
            }
        });
}

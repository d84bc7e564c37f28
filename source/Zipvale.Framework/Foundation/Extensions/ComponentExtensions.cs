using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class ComponentExtensions
{
    /// <summary>
    /// Starts a routine on the component that can be stopped and, when pausable, waits during the global pause.
    /// </summary>
    public static StoppableRoutine StartStoppableRoutine(
        this Component self,
        IEnumerator enumerator,
        bool isPausable = true
    )
    {
        ArgumentNullException.ThrowIfNull(self.OrNull(), nameof(self));
        return new StoppableRoutine(self, enumerator, isPausable);
    }
}

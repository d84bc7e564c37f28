using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class ComponentExtensions
{
    /// <summary>
    /// Starts a stoppable routine on the component. If it is pausable, it waits during the global pause.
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

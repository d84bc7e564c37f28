using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>An animation of one object that can be started, stopped and completed.</summary>
public interface ITransition
{
    event Action<ITransition>? Completed;
    event Action<ITransition>? Started;
    event Action<ITransition>? Stopped;
    event Action<ITransition, float>? Updated;

    /// <summary>Seconds before the animation begins.</summary>
    float Delay { get; set; }

    /// <summary>In seconds.</summary>
    float Duration { get; set; }

    EngineObject? Subject { get; set; }

    void CompleteTransition();
    void StartTransition();
    void StopTransition();
}

namespace Zipvale.Framework;

/// <summary>A source of input that the <see cref="InputSystemHandler"/> switches on and off.</summary>
public interface IInputSystemController
{
    string Id { get; }

    void DisableInputSystem();

    void EnableInputSystem();
}

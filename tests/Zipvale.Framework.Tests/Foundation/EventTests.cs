/*
 * Checks that events reach their listeners in two forms: data assets heard by scene components,
 * and the GameEvent values dispatched through GameEvents. Responses append what they receive to
 * one list, so its final content shows who heard what, how often and in which order. The tests
 * switch handlers on and off, swap their event and destroy them between invocations to pin down
 * when a handler is registered.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class EventTests : WorldTest
{
    private readonly List<int> _heard = [];

    private class NumberEvent : ScriptableEvent<int>;

    private class NumberHandler : ScriptableEventHandler<int>;

    private class NumberInvoker : ScriptableEventInvoker<int>;

    [Fact]
    public void AHandlerAnswersWhileItIsActive()
    {
        var number = DataAsset.Create<NumberEvent>();
        var handler = new SceneObject("handler").AddComponent<NumberHandler>(made =>
        {
            made._event = number;
            made._response = [_heard.Add, value => _heard.Add(-value)];
        });
        var invoker = new SceneObject("invoker").AddComponent<NumberInvoker>();
        // The invoker has no event yet, so this does nothing and 1 is missing from the expected
        // list.
        invoker.Invoke(1);
        invoker._event = number;
        invoker.Invoke(2);
        handler.IsEnabled = false;
        invoker.Invoke(3);
        handler.IsEnabled = true;
        // Invoking without an argument passes the default of int. Both responses then record 0,
        // since -0 is 0 for an integer.
        number.Invoke();
        Assert.Equal([2, -2, 0, 0], _heard);
    }

    [Fact]
    public void AResponseMayRemoveItself()
    {
        var number = DataAsset.Create<NumberEvent>();
        var handler = new SceneObject("handler").AddComponent<NumberHandler>(made => made._event = number);
        // Declared before it is assigned, because the lambda refers to the variable in order to
        // remove itself.
        Action<int> once = null!;
        once = value =>
        {
            _heard.Add(value);
            handler._response.Remove(once);
        };
        // While 1 is being handled, the first response leaves the list, yet the second must not be
        // skipped and records -1. For 2 just the second is left, giving -2.
        handler._response = [once, value => _heard.Add(-value)];
        number.Invoke(1);
        number.Invoke(2);
        Assert.Equal([1, -1, -2], _heard);
    }

    [Fact]
    public void AGameEventReachesItsHandler()
    {
        var zoomed = GameEvent.OnGameEventExample1;
        // Firing without a handler is allowed and has no effect. The same holds for the last Fire,
        // after the handler was set to null.
        GameEvents.Fire(zoomed, this, 1);
        GameEvents.SetHandler(zoomed, (_, args) => _heard.Add((int)args[0]!));
        GameEvents.Fire(zoomed, this, 2);
        GameEvents.SetHandler(zoomed, null);
        GameEvents.Fire(zoomed, this, 3);
        Assert.Equal([2], _heard);
    }

    [Fact]
    public void AnotherEventIsHeardAtOnceAlsoWhileInactive()
    {
        var (first, second) = (DataAsset.Create<NumberEvent>(), DataAsset.Create<NumberEvent>());
        var handler = new SceneObject("handler").AddComponent<NumberHandler>(made => made._response = [_heard.Add]);
        handler.Event = first;
        handler.IsEnabled = false;
        // Assigning Event moves the registration at once, even though the handler is disabled, so
        // 1 on the old event is missed and 2 on the new one is heard.
        handler.Event = second;
        first.Invoke(1);
        second.Invoke(2);
        // Enabling registers again on top of the registration made by the assignment, which is why
        // 3 is heard twice.
        handler.IsEnabled = true;
        second.Invoke(3);
        Assert.Equal([2, 3, 3], _heard);

        handler.IsEnabled = false;
        second.Invoke(4);
        // The handler is registered with first while disabled. Destroying it must end that
        // registration too, so 5 stays unheard.
        handler.Event = first;
        EngineObject.DestroyNow(handler);
        first.Invoke(5);
        second.Invoke(6);

        var hidden = new SceneObject("never active");
        hidden.SetActive(false);
        // This handler is never active, so its registration comes from the assignment alone, and
        // destroying the object still has to undo it.
        hidden.AddComponent<NumberHandler>(made => made._response = [_heard.Add]).Event = first;
        EngineObject.DestroyNow(hidden);
        first.Invoke(7);
        Assert.Equal([2, 3, 3], _heard);
    }
}

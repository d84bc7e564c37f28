/*
 * Tests commands that set a value and can take it back, and the invoker that keeps the executed
 * ones in order. SetText supplies the reading and writing of a text, and a null text makes it fail
 * on demand.
 */
using System.Text;

namespace Zipvale.Framework.Tests.Foundation;

public class CommandTests
{
    private class SetText(StringBuilder receiver, string? text) : SetValueCommand<StringBuilder, string>(receiver, text)
    {
        protected override string GetValue(StringBuilder receiver) => receiver.ToString();

        protected override void SetValue(StringBuilder receiver, string? value) =>
            receiver.Clear().Append(value ?? throw new InvalidOperationException());
    }

    [Fact]
    public void TakesBackInReverseOrder()
    {
        var receiver = new StringBuilder("start");
        var invoker = new CommandInvoker();
        // Both commands are created while the text is "start", yet reverting the second gives
        // "one". The old value must therefore be read on execution, not on construction.
        using var one = new SetText(receiver, "one");
        using var two = new SetText(receiver, "two");

        Assert.Null(invoker.RevertPrevious());
        invoker.Execute(one);
        invoker.Execute(two);
        Assert.Same(two, invoker.RevertPrevious());
        Assert.Equal("one", receiver.ToString());
        // A reverted command can be executed again and is recorded anew.
        invoker.Execute(two);
        Assert.Same(two, invoker.RevertPrevious());
        Assert.Same(one, invoker.RevertPrevious());
        Assert.Equal("start", receiver.ToString());
        Assert.False(invoker.HasPrevious);
    }

    [Fact]
    public void AFailedCommandIsNotRecorded()
    {
        var invoker = new CommandInvoker();
        using var failing = new SetText(new StringBuilder(), null);

        // The exception reaches the caller, and the command must not be left behind for a later
        // revert.
        Assert.Throws<InvalidOperationException>(() => invoker.Execute(failing));
        Assert.False(invoker.HasPrevious);
        Assert.Throws<ArgumentNullException>("command", () => invoker.Execute(null!));
        Assert.Throws<ArgumentNullException>("receiver", () => new SetText(null!, ""));
    }
}

namespace Zipvale.Engine;

/// <summary>A Java object of the device.</summary>
public sealed class JavaObject : IDisposable
{
    private readonly object _target;

    /// <summary>Creates an object of a Java class.</summary>
    public JavaObject(string className, params object?[] arguments)
    {
        using var type = new JavaClass(className);
        _target = JavaMembers.Create(type.Type, arguments);
    }

    internal JavaObject(object target) => _target = target;

    /// <summary>The activity in which the game runs.</summary>
    public static JavaObject? CurrentActivity
    {
        get
        {
            using var player = new JavaClass("com.tavro.engine.Player");
            return player.Get<JavaObject?>("currentActivity");
        }
    }

    /// <summary>Calls a method of the object, or a static one of its class.</summary>
    public T Call<T>(string method, params object?[] arguments) =>
        JavaMembers.Call<T>(_target.GetType(), _target, method, arguments);

    public void Call(string method, params object?[] arguments) =>
        JavaMembers.Call(_target.GetType(), _target, method, arguments);

    public T Get<T>(string field) => JavaMembers.Get<T>(_target.GetType(), _target, field);

    public void Set(string field, object? value) => JavaMembers.Set(_target.GetType(), _target, field, value);

    /// <summary>
    /// Returns a getter that allocates nothing, for a field that is read in every frame. The substitute must declare
    /// this field as a property.
    /// </summary>
    public Func<T> BindField<T>(string field) => JavaMembers.Bind<Func<T>>(_target, "get_" + field);

    /// <summary>
    /// Returns a delegate that allocates nothing, for a method without arguments that is called in every frame.
    /// </summary>
    public Action BindMethod(string method) => JavaMembers.Bind<Action>(_target, method);

    /// <summary>Does nothing. Callers dispose of their handles as they must on a device.</summary>
    public void Dispose() { }

    /// <summary>Unwraps the substitute, for passing it as an argument.</summary>
    internal static object? Unwrap(object? value) => value is JavaObject wrapped ? wrapped._target : value;
}

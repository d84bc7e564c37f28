namespace Zipvale.Engine;

/// <summary>The queue of objects to destroy at the end of the frame.</summary>
internal static class Destruction
{
    private static readonly List<EngineObject> s_pending = [];

    public static void Schedule(EngineObject target) => s_pending.Add(target);

    /// <summary>Destroys all that is due. Hooks may schedule more, which is destroyed in the same pass.</summary>
    public static void Run()
    {
        for (var i = 0; i < s_pending.Count; i++)
        {
            try
            {
                EngineObject.DestroyNow(s_pending[i]);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, s_pending[i]);
            }
        }

        s_pending.Clear();
    }
}

namespace Zipvale.Engine.Java;

/// <summary>Answers for the one permission that is asked for by name: storage is always granted.</summary>
[JavaClass("androidx.core.content.ContextCompat")]
internal static class ContextCompat
{
    private const int Granted = 0;
    private const int Denied = -1;

    public static int checkSelfPermission(Activity activity, string name) =>
        name == "android.permission.WRITE_EXTERNAL_STORAGE" ? Granted : Denied;
}

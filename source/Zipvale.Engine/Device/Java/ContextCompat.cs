namespace Zipvale.Engine.Java;

/// <summary>Grants access to storage, the only permission that is checked by name.</summary>
[JavaClass("androidx.core.content.ContextCompat")]
internal static class ContextCompat
{
    private const int Granted = 0;
    private const int Denied = -1;

    public static int checkSelfPermission(Activity activity, string name) =>
        name == "android.permission.WRITE_EXTERNAL_STORAGE" ? Granted : Denied;
}

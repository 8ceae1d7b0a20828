namespace Norvi.app.activities.register;

/// <summary>The sign-up screen. There is none so far.</summary>
public static class RegisterActivity
{
    public static void Open() { }
}

namespace Norvi.util.device;

/// <summary>Adjusts a phone's on-screen keyboard. A desktop has nothing to adjust.</summary>
public static class iOSKeyboardPatch
{
    public static void Apply() { }

    public static void Revert() { }
}

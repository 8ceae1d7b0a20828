using SDL;

namespace Norvi.Engine;

/// <summary>The last resort for a start that fails: one sentence in a small box of the system, and on standard error.</summary>
public static class MessageBox
{
    public static void Show(string title, string text)
    {
        StandardError.WriteLine($"{title}: {text}");
        // In a test there is nobody to press its button.
        if (Clock.IsVirtual || !WindowHost.HasDisplay) return;
        try
        {
            unsafe
            {
                SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);
            }
        }
        catch (Exception fault) when (fault is DllNotFoundException or EntryPointNotFoundException or BadImageFormatException)
        {
            // The window library itself may be what is missing; standard error has the text.
        }
    }
}

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Norvi.Engine;

/// <summary>How the system's file dialog has ended.</summary>
/// <param name="WasShown">False where the system has none, as on a desktop without a portal.</param>
/// <param name="Path">Null when nothing was chosen.</param>
public readonly record struct FileChoice(bool WasShown, string? Path);

/// <summary>The system's dialog for opening one file.</summary>
internal static unsafe class FileDialog
{
    /// <summary>The system answers on a thread of its own; whoever awaits the task goes on on the main thread.</summary>
    public static Task<FileChoice> Show(SDL_Window* owner, string title, string acceptText)
    {
        var answer = new TaskCompletionSource<FileChoice>(TaskCreationOptions.RunContinuationsAsynchronously);
        var wishes = SDL_CreateProperties();
        SDL_SetPointerProperty(wishes, SDL_PROP_FILE_DIALOG_WINDOW_POINTER, (nint)owner);
        SDL_SetStringProperty(wishes, SDL_PROP_FILE_DIALOG_TITLE_STRING, title);
        SDL_SetStringProperty(wishes, SDL_PROP_FILE_DIALOG_ACCEPT_STRING, acceptText);
        SDL_ShowFileDialogWithProperties(SDL_FileDialogType.SDL_FILEDIALOG_OPENFILE, &Answered, GCHandle.ToIntPtr(GCHandle.Alloc(answer)), wishes);
        SDL_DestroyProperties(wishes);
        return answer.Task;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Answered(nint asker, byte** paths, int filter)
    {
        var handle = GCHandle.FromIntPtr(asker);
        var answer = (TaskCompletionSource<FileChoice>)handle.Target!;
        handle.Free();
        var path = paths is null ? null : Marshal.PtrToStringUTF8((nint)paths[0]);
        answer.SetResult(new FileChoice(WasShown: paths is not null, string.IsNullOrEmpty(path) ? null : path));
    }
}

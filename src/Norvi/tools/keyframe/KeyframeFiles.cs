using System.Xml;
using static Norvi.app.activities.debug.VideoKeyframeLayout;

namespace Norvi.app.activities.debug;

/// <summary>Chooses, reads and saves the tool's files. It outlives the widgets, which a new shape of the window replaces while a dialog is open.</summary>
public sealed class KeyframeFiles(VideoKeyframeLayout layout)
{
    /// <summary>Beside a key-frame file they are looked for in this order.</summary>
    private static readonly string[] SUPPORTED_VIDEO_EXTENSIONS = ["m4v", "mp4", "mov"];

    private bool isClosed;

    /// <summary>The choices have changed, or a dialog has opened or closed.</summary>
    public event Action? Changed;

    public VideoFileSelector FileSelector { get; set; } = new VideoFileSelector_Default();

    public bool IsChoosing { get; private set; }

    /// <summary>Shows a dialog about a file, whose name is plain text.</summary>
    public static void Complain(string failure, ChosenFile file) => ModalManager.AddModalRequest(new OKCancelModalRequest
    {
        Title = VideoKeyframeUI.Title,
        Message = $"{failure}: {file.Name}",
        IsPlainText = true,
        OKButtonText = "OK",
        OKCallback = () => { },
        ModalIcon = eModalIcon.Exclamation,
    }).RunWithoutAwait();

    /// <summary>Cancelling clears every choice. Videos that are chosen stay with another file.</summary>
    public Task SelectXMLFile() => Choose("Select XML File", async file =>
    {
        if (file is null)
        {
            layout.ResetData();
            return;
        }
        var data = await Read(file);
        if (isClosed) return;
        if (data is null)
        {
            Complain("The key-frame file could not be read", file);
            return;
        }
        data.SortMarkers();
        (layout.VideoData, layout.VideoDataFile) = (data, file);
        FindVideoFiles(file.Location);
    });

    /// <summary>Cancelling, or a file of another kind, clears this choice.</summary>
    public Task SelectVideo(VideoType type) => Choose($"Select {type} Video", file =>
    {
        var extension = Path.GetExtension(file?.Name)?.TrimStart('.');
        if (file is not null && SUPPORTED_VIDEO_EXTENSIONS.Contains(extension, StringComparer.OrdinalIgnoreCase)) layout.Videos[type] = file;
        else layout.Videos.Remove(type);
        return Task.CompletedTask;
    });

    /// <returns>False, with a dialog, when the file is as it was.</returns>
    public bool Save()
    {
        if (layout is not { VideoData: { } data, VideoDataFile: { } file }) return false;
        try
        {
            SafeFile.Write(file.Location, VideoDataXml.Write(data));
            return true;
        }
        catch (Exception fault) when (IsFaultOfFile(fault))
        {
            Log.Warning($"The key-frame file could not be saved: {fault.Message}");
            Complain("The key-frame file could not be saved", file);
            return false;
        }
    }

    /// <summary>The screen is left: a dialog that is still open changes nothing any more.</summary>
    public void Close() => isClosed = true;

    private static bool IsFaultOfFile(Exception fault) => fault is IOException or UnauthorizedAccessException or ArgumentException or XmlException;

    private async Task Choose(string title, Func<ChosenFile?, Task> take)
    {
        if (IsChoosing) return;
        IsChoosing = true;
        Changed?.Invoke();
        try
        {
            var file = await FileSelector.SelectFile(title);
            if (!isClosed) await take(file);
        }
        finally
        {
            IsChoosing = false;
            if (!isClosed) Changed?.Invoke();
        }
    }

    private async Task<VideoData?> Read(ChosenFile file)
    {
        try
        {
            return VideoDataXml.Read(await FileSelector.ReadFile(file.Location));
        }
        catch (Exception fault) when (IsFaultOfFile(fault))
        {
            Log.Warning($"The key-frame file could not be read: {fault.Message}");
            return null;
        }
    }

    /// <summary>Beside "take7.xml" lie "take7_phrase.mp4", "take7_dialogue.mp4" and "take7_question.mp4".</summary>
    private void FindVideoFiles(string filePath)
    {
        foreach (var type in (VideoType[])[VideoType.Phrase, VideoType.Dialogue, VideoType.Question])
        {
            var stem = $"{Path.ChangeExtension(filePath, null)}_{type.ToString().ToLowerInvariant()}";
            if (SUPPORTED_VIDEO_EXTENSIONS.Select(extension => $"{stem}.{extension}").FirstOrDefault(File.Exists) is { } path)
                layout.Videos.TryAdd(type, ChosenFile.At(path));
        }
    }
}

namespace Norvi.app.activities.debug;

/// <summary>The files of this machine, through the system's dialog; where there is none, the path is typed.</summary>
public class VideoFileSelector_Default : VideoFileSelector
{
    private const string Accept = "Select";

    /// <summary>Bytes. A larger file is a video that was chosen by mistake.</summary>
    private const int LargestText = 16 << 20;

    public override async Task<ChosenFile?> SelectFile(string title)
    {
        var screen = ActivityManager.CurrentActivity;
        var (wasShown, path) = await App.Host.ChooseFile(title, Accept);
        if (!wasShown && screen == ActivityManager.CurrentActivity) path = await PathDialog.Ask(title, Accept);
        return path is null ? null : ChosenFile.At(path);
    }

    /// <summary>A device or a pipe has no length either, and might never end.</summary>
    public override Task<string> ReadFile(string location) => RootServices.BackgroundActions.Add(() =>
        new FileInfo(location).Length is > 0 and <= LargestText ? File.ReadAllText(location) : throw new IOException("The file is empty or too large."));
}

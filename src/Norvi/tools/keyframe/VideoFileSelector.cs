namespace Norvi.app.activities.debug;

/// <summary>A file as its chooser knows it, and where it is.</summary>
public sealed record ChosenFile(string Name, string Location)
{
    public static ChosenFile At(string path) => new(Path.GetFileName(path), path);
}

/// <summary>The way in which the key-frame tool gets at files.</summary>
public abstract class VideoFileSelector
{
    /// <returns>Null when nothing was chosen.</returns>
    public abstract Task<ChosenFile?> SelectFile(string title);

    /// <summary>The file's text: by its byte-order mark, else as UTF-8.</summary>
    public abstract Task<string> ReadFile(string location);
}

namespace Norvi.Walks;

/// <summary>What the window shows at one moment.</summary>
/// <param name="Screen">The class of the present activity.</param>
/// <param name="IsLoading">Whether the loading overlay is up.</param>
/// <param name="ShowsVideo">Whether a picture of a video is on show.</param>
/// <param name="Speaks">The key of the phrase that is being played, or "Microphone" for a recording.</param>
/// <param name="Texts">Those of all visible labels.</param>
/// <param name="Controls">What can be pressed.</param>
internal sealed record View(string Screen, bool IsLoading, bool ShowsVideo, string? Speaks, List<string> Texts, List<Control> Controls)
{
    public bool Sees(string text) => Texts.Exists(shown => shown.Contains(text, StringComparison.Ordinal));

    /// <summary>The first control that has this name, lies in an object of this name, or bears it as its text.</summary>
    public Control? Find(string name) => Controls.Find(control => control.Is(name));

    public override string ToString() =>
        $"{Screen}{(IsLoading ? ", loading" : "")}\n  texts: {string.Join(" | ", Texts)}\n  controls: {string.Join(", ", Controls)}";
}

/// <summary>Something that can be pressed.</summary>
/// <param name="Names">Its own, then those of the objects that it lies in, the classes of all their components, and the key of a card's phrase.</param>
/// <param name="Text">That of its first label, or of the icon that it belongs to.</param>
/// <param name="X">Its middle, in pixels from the window's left edge.</param>
/// <param name="Y">Its middle, in pixels from the window's upper edge.</param>
internal sealed record Control(List<string> Names, string Text, int X, int Y)
{
    public bool Is(string name) => Text == name || Names.Contains(name);

    public override string ToString() => string.Join("<", Names.Take(3));
}

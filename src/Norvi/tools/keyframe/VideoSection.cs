using System.Numerics;

namespace Norvi.app.activities.debug;

/// <summary>One speaker's part of a section, as a bar below the timeline, with a button to edit it. Times are milliseconds.</summary>
public sealed class VideoSection(string title, VideoSectionEditor editor) : Component
{
    [Part] private readonly IconButton editButton = null!;
    [Part] private readonly SceneObject bar = null!;

    /// <summary>The section editor has changed <see cref="Start"/> or <see cref="Stop"/>.</summary>
    public event Action<VideoSection>? OnValueChange;

    public event Action<VideoSection>? OnPlay;

    public string Title => title;
    public int Start { get; private set; }
    public int Stop { get; private set; }

    /// <summary>Edits stay within these two.</summary>
    public int MinValue { get; private set; }
    public int MaxValue { get; private set; }

    /// <summary>Whether the stop may be edited.</summary>
    public bool HasStop { get; private set; }

    /// <summary>Seconds of the whole video; not above 0 while that is not known.</summary>
    private float Duration { get; set; }

    public void SetMarker(bool hasStop, int start, int stop, float duration, int minValue, int maxValue)
    {
        (HasStop, Start, Stop, Duration, MinValue, MaxValue) = (hasStop, start, stop, duration, minValue, maxValue);
        Reload();
    }

    public void EditSection() => editor.Show(this);

    public void PlaySection() => OnPlay?.Invoke(this);

    public void EditorValueChanged(int start, int stop)
    {
        (Start, Stop) = (start, stop);
        Reload();
        OnValueChange?.Invoke(this);
    }

    protected override void OnStart() => editButton.Button.Clicked += EditSection;

    /// <summary>The bar is a share of its track, so it follows every size of the window by itself, and stays inside whatever the times are.</summary>
    private void Reload()
    {
        bar.ActiveSelf = Duration > 0;
        if (!bar.ActiveSelf) return;
        var from = Math.Clamp(Start / 1000f / Duration, 0, 1);
        var to = Math.Clamp(Stop / 1000f / Duration, from, 1);
        (bar.Rect.AnchorMin, bar.Rect.AnchorMax) = (new Vector2(from, 0), new Vector2(to, 1));
    }
}

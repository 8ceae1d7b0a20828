/*
 * Runs the editing panel and keeps the bars and the layout's data in step. Initialize opens the
 * video, waits for it, then lists the markers and selects one. A changed bar raises OnValueChange;
 * UpdateSectionData writes its times into the active marker, and UpdateMarkers sets the bars again
 * with new limits. The layout is shared with the rest of the tool and is set in Initialize, which
 * must come before any selection.
 */
namespace Norvi.app.activities.debug;

/// <summary>The tool's second panel: a video, its markers, and the chosen one as bars. Each edit is in the layout's data at once.</summary>
public sealed class VideoEditor : Component
{
    /// <summary>Seconds.</summary>
    private const double LongestWaitForVideo = 10;

    /// <summary>The first ones are in use, in the markers' order; the others are hidden until a longer list comes.</summary>
    private readonly List<WebKitScrollListButton> markerButtons = [];
    private VideoKeyframeLayout layout = null!;

    [Part] private readonly VideoController videoController = null!;
    [Part] private readonly VideoTimeline videoTimeline = null!;
    [Part] private readonly VideoSection narratorSection = null!;
    [Part] private readonly VideoSection actor1Section = null!;
    [Part] private readonly VideoSection actor2Section = null!;
    [Part] private readonly UIScrollList markerList = null!;
    [Part] private readonly VideoSectionEditor sectionEditor = null!;
    [Part] private readonly IconButton saveButton = null!;

    public event Action? OnSave;

    /// <summary>Opens the layout's video on its marker, or else on the first.</summary>
    /// <returns>False when the video does not come in time, or the editor is closed meanwhile.</returns>
    public async Task<bool> Initialize(VideoKeyframeLayout state)
    {
        layout = state;
        var markers = state.Markers;
        // SelectedVideoType must name a video that is in the dictionary, or this throws. For None
        // the Markers getter has already thrown.
        var location = state.Videos[state.SelectedVideoType].Location;
        Close();
        videoTimeline.Initialize(state);
        Log.Message($"Loading: {location}");
        videoController.Filename = location;
        var end = Clock.Now + LongestWaitForVideo;
        // Ends when the video is ready, has failed or was closed, or after ten seconds. Close
        // clears the file name, which IsOpen sees, so leaving the editor does not have to wait for
        // the limit.
        await TaskUtility.WaitUntil(() => !IsOpen() || videoController.Ready || Clock.Now >= end);
        if (!IsOpen() || !videoController.Ready) return false;

        videoController.QueuePlayClip(0, 0, mute: true);
        ListMarkers(markers);
        // A marker left over from another video is not in this list, so the first one is taken; an
        // empty list selects null.
        SelectMarker(markers.Contains(state.ActiveMarker) ? state.ActiveMarker : markers.Count > 0 ? markers[0] : null);
        return true;

        bool IsOpen() => Alive && videoController.Filename is not null && !videoController.Failed;
    }

    /// <summary>Lets go of the video.</summary>
    public void Close()
    {
        videoController.Filename = null;
        sectionEditor.Hide();
    }

    protected override void OnStart()
    {
        saveButton.Button.Clicked += () => OnSave?.Invoke();
        foreach (var section in (VideoSection[])[narratorSection, actor1Section, actor2Section])
        {
            section.OnValueChange += UpdateSectionData;
            section.OnPlay += PlaySection;
        }
    }

    private void ListMarkers(IReadOnlyList<VideoData.Marker> markers)
    {
        // Buttons are added but not removed. After a list of five, one of three shows buttons 0 to
        // 2 and hides 3 and 4. The click looks its marker up by place at that moment, so a button
        // that is used again opens the marker of the present list. The place is copied into a
        // local, as each handler must keep its own.
        while (markerButtons.Count < markers.Count)
        {
            var place = markerButtons.Count;
            var button = Templates.Create(ListTemplates.PhraseRowPath, markerList.Content).Get<WebKitScrollListButton>()!;
            button.Object.Name = $"marker-{place}";
            button.Button.Clicked += () => SelectMarker(layout.Markers[place]);
            markerButtons.Add(button);
        }
        foreach (var (place, button) in markerButtons.Index())
        {
            button.Object.ActiveSelf = place < markers.Count;
            if (place < markers.Count) button.Text.Text = $"Section {markers[place].ID}";
        }
        markerList.ResetScroll();
    }

    private void SelectMarker(VideoData.Marker? marker)
    {
        // Hidden before the marker changes, so that it does not stay open with the times of the
        // one before.
        sectionEditor.Hide();
        layout.ActiveMarker = marker;
        // Zip stops at the shorter list, which leaves the hidden spare buttons alone.
        foreach (var (listed, button) in layout.Markers.Zip(markerButtons))
        {
            button.m_Tick.SetState(listed == marker);
            button.m_Fill.SetState(listed == marker);
        }
        narratorSection.Object.ActiveSelf = actor1Section.Object.ActiveSelf = marker is not null;
        actor2Section.Object.ActiveSelf = marker is VideoData.Dialogue;
        if (marker is not null) UpdateMarkers(marker);
    }

    /// <summary>Each bar may reach as far as keeps the times in their order.</summary>
    private void UpdateMarkers(VideoData.Marker marker)
    {
        // The duration is in seconds, the times in milliseconds: 60 gives a length of 60000. With
        // the narrator at 1000, actor 1 from 4000 to 9000 and actor 2 from 10000, the narrator's
        // bar is limited to 0 to 9000, actor 1's to 1000 to 10000 and actor 2's to 9000 to 60000.
        // Without a second actor, actor 1 may reach the end of the video.
        var duration = videoController.Duration;
        var length = (int)(duration * 1000);
        var dialogue = marker as VideoData.Dialogue;
        narratorSection.SetMarker(hasStop: false, marker.NarratorStart, marker.Actor1Start, duration, 0, marker.Actor1Stop);
        actor1Section.SetMarker(hasStop: true, marker.Actor1Start, marker.Actor1Stop, duration, marker.NarratorStart, dialogue?.Actor2Start ?? length);
        if (dialogue is not null) actor2Section.SetMarker(hasStop: true, dialogue.Actor2Start, dialogue.Actor2Stop, duration, marker.Actor1Stop, length);
    }

    /// <summary>
    /// Actor1Start is the end of the narrator's bar and the start of actor 1's. If the narrator's
    /// end moves from 4000 to 5000, actor 1 starts at 5000 too, which is why all bars are set again
    /// and not just the changed one.
    /// </summary>
    private void UpdateSectionData(VideoSection section)
    {
        if (layout.ActiveMarker is not { } marker) return;
        var times = (section.Start, section.Stop);
        if (section == narratorSection) (marker.NarratorStart, marker.Actor1Start) = times;
        else if (section == actor1Section) (marker.Actor1Start, marker.Actor1Stop) = times;
        else if (marker is VideoData.Dialogue dialogue) (dialogue.Actor2Start, dialogue.Actor2Stop) = times;
        UpdateMarkers(marker);
    }

    /// <summary>
    /// Milliseconds become seconds. The divisor is a float because whole numbers would cut 1500
    /// down to 1 instead of 1.5.
    /// </summary>
    private void PlaySection(VideoSection section) => videoTimeline.PlayVideoSection(section.Start / 1000f, section.Stop / 1000f);
}

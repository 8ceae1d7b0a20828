namespace Norvi.app.activities.debug;

/// <summary>The state of the key-frame tool: the files that were chosen, and the marker that is being edited.</summary>
public sealed class VideoKeyframeLayout : IActivityLayout
{
    public enum VideoType
    {
        None = 0,
        Phrase = 1,
        Dialogue = 2,
        Question = 3,
    }

    /// <summary>What the key-frame file holds, with the edits that are not saved yet.</summary>
    public VideoData? VideoData { get; set; }

    /// <summary>The key-frame file, which a save replaces.</summary>
    public ChosenFile? VideoDataFile { get; set; }

    /// <summary>Those that are chosen.</summary>
    public Dictionary<VideoType, ChosenFile> Videos { get; } = [];

    /// <summary>The video in the editor; none while the files are being chosen.</summary>
    public VideoType SelectedVideoType { get; set; }

    public VideoData.Marker? ActiveMarker { get; set; }

    /// <summary>The markers of the video in the editor.</summary>
    public IReadOnlyList<VideoData.Marker> Markers => SelectedVideoType switch
    {
        VideoType.Phrase => VideoData?.Phrases ?? [],
        VideoType.Dialogue => VideoData?.Dialogues ?? [],
        VideoType.Question => VideoData?.Questions ?? [],
        _ => throw new ArgumentOutOfRangeException(nameof(SelectedVideoType), SelectedVideoType, null),
    };

    public void Initialise(ActivityPage.ePage page) { }

    /// <summary>Forgets all choices, and what was not saved.</summary>
    public void ResetData()
    {
        (VideoData, VideoDataFile, ActiveMarker, SelectedVideoType) = (null, null, null, VideoType.None);
        Videos.Clear();
    }
}

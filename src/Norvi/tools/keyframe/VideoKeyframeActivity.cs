namespace Norvi.app.activities.debug;

/// <summary>Corrects the times at which the speakers of a lesson video begin and end, and saves them back to their file.</summary>
public sealed class VideoKeyframeActivity : DebugActivity<VideoKeyframeLayout, VideoKeyframeUI>
{
    public override Task Initialise(VideoKeyframeLayout? layout)
    {
        layout?.ResetData();
        return base.Initialise(layout);
    }

    /// <summary>From the editor it leads to the choice of files, and drops what was not saved.</summary>
    public override void GoBack()
    {
        if (ActivityLayout.SelectedVideoType == VideoKeyframeLayout.VideoType.None) base.GoBack();
        else ActivityUI.Reload();
    }

    protected override void AfterRemove() => ActivityUI.Files?.Close();
}

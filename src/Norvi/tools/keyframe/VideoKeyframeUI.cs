using static Norvi.app.activities.debug.VideoKeyframeLayout;

namespace Norvi.app.activities.debug;

/// <summary>Builds the key-frame tool, and leads from its choice of files to its editor and back.</summary>
public sealed class VideoKeyframeUI() : DebugUI<VideoKeyframeLayout>(Title)
{
    public const string Title = "Video Keyframe Tool";

    /// <summary>The overlay is there for so long at least: a shorter one only flickers.</summary>
    private const int ShortestLoadingMs = 500;

    private VideoKeyframeToolPanel toolUI = null!;
    private VideoKeyframeLayout currentLayout = null!;

    /// <summary>Null until the tool is first built.</summary>
    public KeyframeFiles? Files { get; private set; }

    public override Task LoadAllPrefabs(IActivityUIContext<VideoKeyframeLayout> context)
    {
        Remove();
        currentLayout = context.Layout;
        Files ??= new KeyframeFiles(currentLayout);
        toolUI = context.GameObjectContext.CreatePrefab<VideoKeyframeToolPanel>(KeyframeTemplates.ToolPath);
        Root = toolUI.Object;
        toolUI.VideoFileSelect.Initialize(currentLayout, Files);
        toolUI.VideoFileSelect.OnVideoSelect += type => LoadVideoEditor(type).RunWithoutAwait();
        toolUI.VideoEditor.OnSave += SaveChanges;
        toolUI.Show(editor: currentLayout.SelectedVideoType != VideoType.None);
        return Task.CompletedTask;
    }

    /// <summary>A window of another shape has new widgets. The layout still has the video, the marker and the edits.</summary>
    public override Task ReInitOnLayoutChange(IActivityUIContext<VideoKeyframeLayout> context) =>
        currentLayout.SelectedVideoType == VideoType.None ? Task.CompletedTask : LoadVideoEditor(currentLayout.SelectedVideoType);

    /// <summary>Begins anew with the choice of files.</summary>
    public void Reload()
    {
        currentLayout.ResetData();
        ShowFiles();
    }

    private void ShowFiles()
    {
        (currentLayout.SelectedVideoType, currentLayout.ActiveMarker) = (VideoType.None, null);
        toolUI.VideoEditor.Close();
        toolUI.Show(editor: false);
        toolUI.VideoFileSelect.UpdateButtons();
    }

    private async Task LoadVideoEditor(VideoType type)
    {
        var panel = toolUI;
        currentLayout.SelectedVideoType = type;
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        try
        {
            panel.Show(editor: true);
            var shortest = TaskUtility.Delay(ShortestLoadingMs);
            var isOpen = await panel.VideoEditor.Initialize(currentLayout);
            await shortest;
            if (!panel.Alive || currentLayout.SelectedVideoType != type) return;
            if (isOpen)
            {
                await DynamicUIManager.UpdateUIElements(full: true);
                return;
            }
            ShowFiles();
            KeyframeFiles.Complain("The video could not be opened", currentLayout.Videos[type]);
        }
        finally
        {
            // Whoever has taken the panel away needs the overlay for the next one.
            if (panel.Alive) EventQueue.SendEvent(new DisplayLoadingEvent(false));
        }
    }

    private void SaveChanges()
    {
        if (Files!.Save()) Reload();
    }
}

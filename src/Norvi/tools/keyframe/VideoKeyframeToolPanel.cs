namespace Norvi.app.activities.debug;

/// <summary>The two panels of the key-frame tool, of which one is shown.</summary>
public sealed class VideoKeyframeToolPanel : Component
{
    [Part] public VideoFileSelect VideoFileSelect { get; private set; } = null!;
    [Part] public VideoEditor VideoEditor { get; private set; } = null!;

    public void Show(bool editor) => (VideoFileSelect.Object.ActiveSelf, VideoEditor.Object.ActiveSelf) = (!editor, editor);
}

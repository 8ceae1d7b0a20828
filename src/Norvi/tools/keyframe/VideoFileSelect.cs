/*
 * Shows which files are chosen and passes clicks on to KeyframeFiles, or through OnVideoSelect to
 * whoever opens the editor. Initialize connects the buttons and subscribes to Changed; from then
 * on UpdateButtons derives texts and usable states from the layout. As KeyframeFiles outlives this
 * panel, OnDestroy has to unsubscribe.
 */
using static Norvi.app.activities.debug.VideoKeyframeLayout;

namespace Norvi.app.activities.debug;

/// <summary>The tool's first panel: a button for the key-frame file, and for each video one that chooses it and one that opens it.</summary>
public sealed class VideoFileSelect : Component
{
    private VideoKeyframeLayout layout = null!;
    private KeyframeFiles? files;

    [Part] private readonly StandardMenuButton selectXMLButton = null!;
    [Part] private readonly DoubleMenuButton phraseVideoButtons = null!;
    [Part] private readonly DoubleMenuButton dialogueVideoButtons = null!;
    [Part] private readonly DoubleMenuButton questionVideoButtons = null!;

    /// <summary>This video is to be edited.</summary>
    public event Action<VideoType>? OnVideoSelect;

    private (VideoType Type, DoubleMenuButton Buttons)[] Rows =>
        [(VideoType.Phrase, phraseVideoButtons), (VideoType.Dialogue, dialogueVideoButtons), (VideoType.Question, questionVideoButtons)];

    /// <summary>
    /// To be called once for a panel: a second call would add the handlers again, and one click
    /// would then act twice.
    /// </summary>
    public void Initialize(VideoKeyframeLayout state, KeyframeFiles chooser)
    {
        (layout, files) = (state, chooser);
        chooser.Changed += UpdateButtons;
        selectXMLButton.Button.Clicked += () => chooser.SelectXMLFile().RunWithoutAwait();
        foreach (var (type, buttons) in Rows)
        {
            buttons.SetSpriteB(SpriteAssets.UIAssets?.Find("UIAtlas/ButtonIcon-Next"));
            buttons.ButtonA.Clicked += () => chooser.SelectVideo(type).RunWithoutAwait();
            buttons.ButtonB.Clicked += () => OnVideoSelect?.Invoke(type);
        }
        // File names appear in these labels and are plain text, so a name with "<b>" in it must
        // not be read as formatting. Inactive labels are included, as they may be shown later.
        foreach (var label in Object.FindAll<Label>(inactiveToo: true)) label.Markup = false;
        UpdateButtons();
    }

    public void UpdateButtons()
    {
        // A panel that was replaced hears of changes until the end of that frame.
        if (!Alive) return;
        selectXMLButton.Text = Describe(layout.VideoDataFile, "Select XML file");
        // False without a key-frame file and while a dialog is open. The XML button stays usable,
        // but Choose ignores a second request.
        var isLoaded = layout.VideoDataFile is not null && files is { IsChoosing: false };
        foreach (var (type, buttons) in Rows)
        {
            var video = layout.Videos.GetValueOrDefault(type);
            var text = Describe(video, $"Select {type.ToString().ToLowerInvariant()} video file");
            buttons.SetButtonText(text, "", Language.British_English, Language.British_English);
            buttons.ButtonA.SetUsable(isLoaded);
            buttons.ButtonB.SetUsable(isLoaded && video is not null);
        }

        static string Describe(ChosenFile? file, string otherwise) => file is null ? otherwise : $"Selected: {file.Name}";
    }

    /// <summary>
    /// The chooser is null when Initialize never ran, and then there is nothing to take back.
    /// </summary>
    protected override void OnDestroy() => files?.Changed -= UpdateButtons;
}

/*
 * Supplies a video card for RecallUI, which has CreateCard open the first video while the prefabs
 * load. UpdateVideo then switches files on that same card, so it must not be called earlier.
 */
namespace Norvi.app.activities.game;

/// <summary>The screen of the recall game on video.</summary>
public sealed class RecallVideoGameUI : RecallUI<RecallVideoGameLayout>
{
    public VideoBox videoBox { get; private set; } = null!;

    protected override Component ImageArea => videoBox;

    /// <summary>Opens the video that the item is in, unless it is open.</summary>
    public void UpdateVideo(RecallVideoGameLayout layout) => videoBox.Video.Filename = layout.VideoFilename;

    public override void EnableCard(bool enabled) => videoBox.SetButtonEnabled(enabled);

    protected override void CreateCard(IActivityUIContext<RecallVideoGameLayout> context) =>
        videoBox = VideoBox.Create(context.GameObjectContext, context.Layout.VideoFilename);

    protected override void DisplayPhraseText(RecallVideoGameLayout layout) => videoBox.SetOnlyText(
        layout.SourceTextLabel ? Join(layout.SourcePhrase, layout.SourceAnswer) : Join(layout.TargetPhrase, layout.TargetAnswer),
        layout.ShownLanguage);

    protected override void Send(RecallButtonEvent.eButtonID button) => EventQueue.SendEvent(new RecallVideoActivityButtonEvent(button));

    /// <summary>
    /// A null part counts as empty text, and Trim removes the blank lines it leaves: a null phrase
    /// with the answer "Yes" gives just "Yes".
    /// </summary>
    private static string Join(string? phrase, string? answer) => $"{phrase}\n\n{answer}".Trim();
}

namespace Norvi.app.ui;

/// <summary>
/// The two buttons that play the model and the learner's recording. Each shows when its side is heard, and the end of that always
/// gives one event. They are made when they are first needed.
/// </summary>
public sealed class PhraseComparisonUI(IGameObjectContext gameObjectContext, string path) : IPhraseComparisonUI
{
    private readonly AutoGenerateIconButton autoPhraseButton = new(gameObjectContext, path);
    private readonly AutoGenerateIconButton autoRecordingButton = new(gameObjectContext, path);

    public IconButton PhraseButton => autoPhraseButton.Prefab;

    public IconButton RecordingButton => autoRecordingButton.Prefab;

    /// <summary>A pair with its symbols that can't be used yet. Each button takes a double click for one.</summary>
    public static PhraseComparisonUI Create(IGameObjectContext widgets, Action playRecording, Action playPhrase)
    {
        var pair = new PhraseComparisonUI(widgets, ButtonTemplates.PlayPath);
        pair.RecordingButton.SetUp("compareRecordingButton", "UIAtlas/ButtonIcon-Record").Button.AddOnClickThrottled(playRecording);
        pair.PhraseButton.SetUp("comparePhraseButton", "UIAtlas/ButtonIcon-PlayPhrase").Button.AddOnClickThrottled(playPhrase);
        pair.SetButtonInteractable(false);
        return pair;
    }

    public void Delete()
    {
        autoPhraseButton.Delete();
        autoRecordingButton.Delete();
    }

    public void SetActive(bool active) => RecordingButton.Object.ActiveSelf = PhraseButton.Object.ActiveSelf = active;

    public void SetButtonInteractable(bool active)
    {
        RecordingButton.SetInteractable(active);
        PhraseButton.SetInteractable(active);
    }

    public void PhraseButtonAnimation(string animationName) => Animate(PhraseButton, animationName);

    public void RecordedButtonAnimation(string animationName) => Animate(RecordingButton, animationName);

    private static void Animate(IconButton button, string animationName)
    {
        button.PlayAnimation(animationName, colorIcon: false, colorGraphic: true);
        button.Get<PlayButtonAnimationHandler>()?.SetAwaited(animationName == IconButton.BUTTON_ANIM_OUT);
    }
}

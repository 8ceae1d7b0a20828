/*
 * Supplies the picture card for RecallUI, which calls CreateCard while its prefabs load, so the
 * other members must wait until then. The base later attaches ImageArea to its panel and refreshes
 * the words through DisplayPhraseText, while presses leave through Send as this game's own event.
 */
namespace Norvi.app.activities.game;

/// <summary>The screen of the recall game, whose card has the picture of the phrase.</summary>
public sealed class RecallGameUI : RecallUI<RecallGameLayout>
{
    private ImageBox imageBox = null!;

    protected override Component ImageArea => imageBox;

    public void IntroduceCard()
    {
        // CreateCard leaves the card inactive, so it is activated before its clip plays.
        SetCardActive(true);
        imageBox.PlayAnimation(ImageBox.ANIM_SOLO_INTRO);
    }

    public void DismissCard() => imageBox.PlayAnimation(ImageBox.ANIM_DISMISS);

    public void SetCardActive(bool active) => imageBox.SetCardActive(active);

    public void SetPhraseTexture(Sprite? picture) => imageBox.SetPhraseImage(picture);

    public override void EnableCard(bool enabled) => imageBox.SetButtonEnabled(enabled);

    protected override void CreateCard(IActivityUIContext<RecallGameLayout> context)
    {
        imageBox = context.GameObjectContext.CreatePrefab<ImageBox>(ImageBoxPanel.CardPath);
        imageBox.SetCardActive(false);
    }

    /// <summary>
    /// With SourceTextLabel set, the source phrase stands alone; otherwise the target phrase shows,
    /// with its transliteration only if TransliterationsPresent.
    /// </summary>
    protected override void DisplayPhraseText(RecallGameLayout layout) => imageBox.ShowTexts(
        (layout.SourceTextLabel ? layout.SourcePhrase : layout.TargetPhrase, layout.ShownLanguage),
        (layout.SourceTextLabel || !layout.TransliterationsPresent ? null : layout.Transliteration, Activity.TransliterationLanguage),
        default);

    protected override void Send(RecallButtonEvent.eButtonID button) => EventQueue.SendEvent(new RecallActivityButtonEvent(button));
}

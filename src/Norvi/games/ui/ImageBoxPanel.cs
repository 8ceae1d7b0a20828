using System.Collections;
using System.Numerics;

namespace Norvi.app.ui;

/// <summary>
/// The cards on the table. They come and go one by one, are marked, turned over and shuffled, and only one is picked at a time.
/// A card keeps its index wherever it lies.
/// </summary>
public sealed partial class ImageBoxPanel : Component
{
    public const string CardPath = "ActivityUIPrefabs/ImageBox";

    /// <summary>Seconds between two cards that leave.</summary>
    private const float DEFAULT_DISMISS_TIME = 0.1f;

    /// <summary>Seconds between two cards that come in.</summary>
    private const float layoutTime = 0.1f;

    private readonly ButtonThrottleToken imageBoxThrottle = new();
    private ImageBox[] imageBoxes = [];
    private readonly List<int> newButtonOrder = [];
    private float layoutCardTime;
    private int layoutIndex;
    private bool boxesLaidOut = true;
    private float dismissCardTime;
    private float dismissTime = DEFAULT_DISMISS_TIME;
    private int dismissIndex;
    private bool cardsToBeDismissed;
    private bool shuffled;

    public int ImageBoxCount => imageBoxes.Length;

    /// <summary>Puts new cards, all hidden, in place of the old ones.</summary>
    public void LoadImageBoxPrefabs(int count, IGameObjectContext context)
    {
        Remove();
        imageBoxes = [.. Enumerable.Range(0, count).Select(index => CreateCard(index, context))];
    }

    /// <summary>From now on each of the present cards leaves a mark where it is missing.</summary>
    public void ShowEmptyPlaces() => ForAll(card =>
    {
        var place = CardTemplates.EmptyPlace();
        place.SetParent(card.Object);
        place.SiblingIndex = 0;
    });

    /// <summary>Attaches the cards in the order of their indices.</summary>
    public void SetButtonsParents() => SetEasyGameLayout([.. Enumerable.Range(0, ImageBoxCount)]);

    /// <summary>Attaches the cards as the game has them on the table.</summary>
    public void SetButtonsParents(IReadOnlyList<int> buttonOrder)
    {
        SetEasyGameLayout(buttonOrder);
        AdjustParents(buttonOrder);
    }

    public void SetEasyGameLayout(IReadOnlyList<int> buttonOrder)
    {
        foreach (var index in buttonOrder) LayoutManager.CoreLayout?.AttachGameObjectToParent(Object, imageBoxes[index].Object);
    }

    /// <param name="buttonOrder">The index of the card for each place.</param>
    public void AdjustParents(IReadOnlyList<int> buttonOrder)
    {
        for (var place = 0; place < buttonOrder.Count; place++) imageBoxes[buttonOrder[place]].Object.SiblingIndex = place;
    }

    /// <summary>Puts the pattern of the language on all backs.</summary>
    public void SetLanguageCardBackPattern(Language language)
    {
        if (language == Language.Unknown || LanguagePatternLoader.GetBackgroundPattern(language) is not { } pattern) return;
        foreach (var tile in animator.Object.FindAll<Image>(inactiveToo: true)) tile.Sprite = pattern;
        foreach (var card in imageBoxes) card.SetLanguageImage(language);
    }

    /// <summary>Takes all cards away, and ends whatever they were doing. The grid itself stays, for the next ones.</summary>
    public new void Remove()
    {
        (boxesLaidOut, cardsToBeDismissed) = (true, false);
        newButtonOrder.Clear();
        EndShuffle();
        foreach (var card in imageBoxes) card.Object.Destroy();
        imageBoxes = [];
    }

    public void DisplayPhraseTexture(Sprite? texture, int index, string phraseKey)
    {
        var card = imageBoxes[index];
        card.SetCardActive(true);
        card.SetPhrase(phraseKey);
        card.SetPhraseImage(texture);
    }

    public void SetPhraseTexture(Sprite? texture, int index) => imageBoxes[index].SetPhraseImage(texture);

    public Sprite? GetImageButtonTexture(int index) => imageBoxes[index].PhraseImage;

    public void EnableImageBoxButton(int index, bool enabled) => imageBoxes[index].SetButtonEnabled(enabled);

    public void EnableAllImageBoxButtons(bool enabled) => ForAll(card => card.SetButtonEnabled(enabled));

    public void SetImageBoxActive(int index, bool active) => imageBoxes[index].SetCardActive(active);

    public void ActivateAllImageBoxes(bool active) => ForAll(card => card.SetCardActive(active));

    public void FlipCard(bool faceUp, int index) => imageBoxes[index].FlipCard(faceUp);

    public void FlipAllCards(bool faceUp) => ForAll(card => card.FlipCard(faceUp));

    public void SwapSide(bool faceUp, int index) => imageBoxes[index].SwapSide(faceUp);

    public void PlayAnimation(string trigger, int index) => imageBoxes[index].PlayAnimation(trigger);

    public void PlayLayoutAnimation(int index, string trigger) => PlayAnimation(trigger, index);

    public void ResetAnimationTrigger(string trigger, int index) => imageBoxes[index].ResetAnimationTrigger(trigger);

    /// <summary>Where the card's picture lies, in window pixels.</summary>
    public Vector2 GetPosition(int index) => imageBoxes[index].GetCardPosition();

    public float GetSize(int index) => imageBoxes[index].GetCardSize();

    public void MarkButton(int index, bool correct)
    {
        if (index >= ImageBoxCount) Log.Error("investigate why it hits here");
        else if (correct) imageBoxes[index].MarkCorrect(true);
        else imageBoxes[index].MarkIncorrect(true);
    }

    public void MarkRecorded(int index, bool recorded)
    {
        if (index < ImageBoxCount) imageBoxes[index].MarkRecorded(recorded);
    }

    public void DismissCurrentMarks() => ForAll(ClearMarks);

    public void ClearWrongAnswers() => ForAll(card => card.MarkIncorrect(false));

    /// <summary>Hides all cards and makes them blank.</summary>
    public void DeactivateAllButtons() => ForAll(card =>
    {
        ClearMarks(card);
        card.SetButtonEnabled(false);
        card.SetPhraseImage(null);
        card.SetCardActive(false);
        card.SetCardLabelActive(false);
    });

    /// <summary>Has the cards come in one by one. An <see cref="ImageBoxPanelEvent"/> tells of the last one.</summary>
    public void LayoutImageButtons() => (boxesLaidOut, layoutIndex, layoutCardTime) = (false, 0, 0);

    /// <summary>Has the cards leave one by one. The game hides each when it has gone.</summary>
    /// <param name="shuffled">In the order in which they lie since the last shuffle.</param>
    /// <param name="secondsPerCard">From one card to the next.</param>
    public void DismissCurrentCards(bool shuffled, float secondsPerCard = DEFAULT_DISMISS_TIME)
    {
        // Without a shuffle there is no other order.
        this.shuffled = shuffled && newButtonOrder.Count == ImageBoxCount;
        (cardsToBeDismissed, dismissIndex, dismissCardTime, dismissTime) = (ImageBoxCount > 0, 0, 0, secondsPerCard);
    }

    public void Pause(float seconds, Action? callback)
    {
        Run(Wait());

        IEnumerator Wait()
        {
            for (var end = Clock.FrameTime + seconds; Clock.FrameTime < end;) yield return null;
            callback?.Invoke();
        }
    }

    protected override void OnStart() => animator.Hide();

    protected override void OnUpdate()
    {
        Gather();
        Distribute();
        IntroduceNext();
        DismissNext();
    }

    private static void ClearMarks(ImageBox card)
    {
        card.MarkCorrect(false);
        card.MarkIncorrect(false);
        card.MarkRecorded(false);
    }

    private ImageBox CreateCard(int index, IGameObjectContext context)
    {
        var card = context.CreatePrefab<ImageBox>(CardPath);
        card.SetButtonIndex(index);
        card.SetCardActive(false);
        card.DisplayCardLabel(false);
        card.DisplaySourceLabel(false);
        card.DisplayTransliterationActive(false);
        card.SetLayoutElementFlexible();
        card.SetOnClickListener(Press);
        return card;
    }

    private void Press(int index, string phraseKey)
    {
        if (imageBoxThrottle.Ready()) EventQueue.SendEvent(new ImageBoxEvent(index, phraseKey));
    }

    private void ForAll(Action<ImageBox> action)
    {
        foreach (var card in imageBoxes) action(card);
    }

    private void IntroduceNext()
    {
        if (boxesLaidOut) return;
        layoutCardTime += Clock.Delta;
        if (layoutCardTime <= layoutTime) return;
        layoutCardTime = 0;
        if (layoutIndex < ImageBoxCount)
        {
            var card = imageBoxes[layoutIndex++];
            card.SetCardActive(true);
            card.SetButtonEnabled(false);
            card.PlayAnimation(ImageBox.ANIM_SOLO_INTRO);
        }
        if (layoutIndex < ImageBoxCount) return;
        boxesLaidOut = true;
        EventQueue.SendEvent(new ImageBoxPanelEvent(ImageBoxPanelEvent.ePanelEventID.PlayRecording));
    }

    private void DismissNext()
    {
        if (!cardsToBeDismissed) return;
        dismissCardTime += Clock.Delta;
        if (dismissCardTime <= dismissTime) return;
        dismissCardTime = 0;
        imageBoxes[shuffled ? newButtonOrder[dismissIndex] : dismissIndex].PlayAnimation(ImageBox.ANIM_DISMISS);
        cardsToBeDismissed = ++dismissIndex < ImageBoxCount;
    }
}

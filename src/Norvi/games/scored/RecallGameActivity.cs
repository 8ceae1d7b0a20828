/*
 * Runs the recall game on still pictures by lending its screen, sounds and callbacks to a
 * RecallSession, which keeps the list of phrases. The start button makes the session call RunGame,
 * which loads the picture and the audio of the present phrase. A tick or a cross comes back
 * through Marked, which sends the card away. The end of that exit animation leads to AdvanceRound,
 * and so to RunGame again or to EndGame. StartGame has to come before all this, as the session has
 * no list until then.
 */
namespace Norvi.app.activities.game;

/// <summary>The learner says each phrase of a topic from memory, looking at its picture. <see cref="RecallSession{T, U}"/> has the rules.</summary>
public sealed class RecallGameActivity : StandardGameActivity<RecallGameLayout, RecallGameUI>
{
    private const int PauseBetweenCards = 500;

    private readonly RecallSession<RecallGameLayout, RecallGameUI> recall;

    public RecallGameActivity() => recall = new(this) { RunGame = RunGame, Marked = Marked, EndGame = EndGame };

    public override GameType GameActivityType => GameType.RecallGame;

    public override Task Initialise(RecallGameLayout? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(layout);
        (ActivityLayout, ActivityUI) = (layout, new RecallGameUI());
        return base.Initialise(layout, context);
    }

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        SetStartEvent(new RecallActivityButtonEvent(RecallActivityButtonEvent.eButtonID.StartGame));
        eventRegister.RegisterEventHandler(WhilePlaying<RecallActivityButtonEvent>(pressed => recall.ButtonPressed(pressed.ButtonID)));
        eventRegister.RegisterEventHandler(WhilePlaying<ImageBoxEvent>(_ => Comparison?.ReplayModel()));
        eventRegister.RegisterEventHandler(WhilePlaying<ImageBoxAnimEvent>(ImageBoxAnimEventHandler));
        eventRegister.RegisterEventHandler(WhilePlaying<AudioButtonEvent>(recall.AudioButtonEventHandler));
    }

    protected override void StartGame()
    {
        Speak(GenderRandomiser.PrimaryGender);
        // Start also writes the card count and the text mode to ActivityLayout, so it comes before
        // LoadLayout.
        recall.Start(Context!, phrases, type => PlayRecording(type), PlayCurrentPhrase);
        ActivityLayout.SetTransliterations(TransliterationsPresent());
        LoadLayout(fullLoad: true);
        ShowButton();
    }

    protected override bool GameIsComplete() => gameCompleted || !recall.HasStarted;

    protected override IScoreSheet GetScore() => recall.Score;

    protected override int GetRoundNumber() => recall.RoundNumber;

    protected override bool RoundPriority() => recall.RoundPriority;

    private static void SetRecordingLength(AudioClip? clip)
    {
        if (clip is not null) AudioManager.Instance.RecordingController.SetAdjustedRecordingLength(clip.Length);
    }

    private void RunGame()
    {
        ActivityLayout.SetupPhrase(recall.Current, phraseDatabase!);
        ActivityUI.UpdateLayout(ActivityLayout);
        // Takes the former picture off the card, which would otherwise stay beside the new phrase
        // until CreateButton delivers the next one.
        ActivityUI.SetPhraseTexture(null);
        UnloadAudio();
        UnloadImages();
        LoadImageFromPhraseKey(recall.Current, CreateButton);
        LoadAudioFromKey(recall.Current, SetRecordingLength);
        ActivityUI.IntroduceCard();
    }

    private void CreateButton(Sprite? picture, string phraseKey)
    {
        // Loading may end after the learner has left or the round has moved on; a picture whose
        // key is no longer the present one is dropped.
        if (!goneBack && phraseKey == ActivityLayout.Phrase) ActivityUI.SetPhraseTexture(picture);
    }

    private void PlayCurrentPhrase(eAudioType type)
    {
        Context!.SwitchGender();
        PlayPhraseAudio(ActivityLayout.Phrase, type);
    }

    private void Marked(string phraseKey, bool isGood, float scoreBefore)
    {
        AudioManager.PlayInterfaceSound(isGood ? AudioPlaybackController.SelfMarkCorrect : AudioPlaybackController.SelfMarkIncorrect);
        // The key comes as an argument because the list has already moved on, and may be empty.
        // Only a tick passes the earlier score: with 6 of 10 phrases still to recall that is 0.4,
        // while a cross passes null.
        AnswerGiven(phraseKey, isGood, zIsRecording: true, isGood ? scoreBefore : null);
        ActivityUI.DismissCard();
    }

    private void ImageBoxAnimEventHandler(ImageBoxAnimEvent reached)
    {
        switch (reached.ButtonID)
        {
            // BeginRound disabled the record button, so recording becomes possible only once the
            // card is in place.
            case ImageBoxAnimEvent.eAnimEventID.IntroAnimationCompleted:
                ActivityUI.EnableAudioButton(true);
                break;
            case ImageBoxAnimEvent.eAnimEventID.ExitAnimationCompleted:
                ActivityUI.SetCardActive(false);
                After(PauseBetweenCards, recall.AdvanceRound);
                break;
        }
    }
}

/*
 * Drives the recording phase of the speaking game as a chain of events. TriggerButton sends a card
 * up and plays its phrase, the end of that sound enables recording, and a kept recording is played
 * back. The end of this playback calls ProgressRound, which triggers the next card. SelectedButton
 * and AudioRecordingGuids on the layout carry the state from one step to the next. The chain rests
 * when no card lacks a recording, though a card can still be picked and recorded again.
 */
using static Norvi.app.activities.game.SpeakingGameLayout;
using static Norvi.app.events.game.AudioButtonEvent.eButtonID;

namespace Norvi.app.activities.game;

// The first phase. One card after another flies up and says its phrase; the learner says it too, and hears that.
public sealed partial class SpeakingGameActivity
{
    private const int PauseBeforeFirstCard = 500;

    /// <summary>Milliseconds until a card has surely arrived.</summary>
    private const int FlightTime = 550;

    /// <summary>The card whose recording was heard last.</summary>
    private int lastRecordedClip;

    private int currentlySelected => ActivityLayout.SelectedButton;

    private bool IsRecorded(int card) => ActivityLayout.AudioRecordingGuids[card] is not null;

    private void PrepareFirstPhase()
    {
        KeepMicrophoneOpen();
        Speak(GameVoice.Primary);
        EnableLayout(eGameState.RecordingTransition);
        for (var card = 0; card < correctPhraseKeys.Count; card++) LoadImageFromPhraseKey(correctPhraseKeys[card], CreateButton, card);
    }

    private void CreateButton(int card, string phraseKey, Sprite? picture)
    {
        if (goneBack) return;
        Cards.DisplayPhraseTexture(picture, card, phraseKey);
        Cards.PlayAnimation(ImageBox.ANIM_SOLO_INTRO, card);
        // Pictures may arrive in any order; that of card 0 alone sets the chain going.
        if (card == 0) After(PauseBeforeFirstCard, () => TriggerButton(0));
    }

    /// <summary>Chooses a card, or none. The one that is chosen already says its phrase again.</summary>
    private void TriggerButton(int card)
    {
        if (card == currentlySelected)
        {
            PlayChosenPhrase(eAudioType.RepeatPhrase);
            return;
        }
        StopCurrentPlayback();
        EnableLayout(eGameState.RecordingTransition);
        ActivityLayout.SetSelectedButton(card);
        ActivityUI.DismissButton(ActivityLayout.PreviousButton);
        if (card == None)
        {
            After(FlightTime, () => EnableLayout(eGameState.RecordingDefault));
            return;
        }
        var phrase = phraseDatabase!.GetPhraseData(Context!.Language, correctPhraseKeys[card]);
        ActivityUI.DisplayPhraseText(phrase?.ScriptSource, Context.Language, ActivityLayout.TransliterationsPresent ? phrase?.Transliteration : null);
        ActivityUI.ActivateButton(card, correctPhraseKeys[card]);
        // The phrase waits for the flight to end. Its type matters: the end of a CurrentPhrase is
        // what calls SetRecordingEnabled.
        After(FlightTime, () => PlayChosenPhrase(eAudioType.CurrentPhrase));
    }

    private void PlayChosenPhrase(eAudioType type)
    {
        Context!.SwitchGender();
        PlayPhraseAudio(correctPhraseKeys[currentlySelected], type);
        ActivityUI.ShowPhrasePlays();
    }

    private void SetRecordingEnabled() =>
        EnableLayout(IsRecorded(currentlySelected) ? eGameState.ReRecrodingEnabled : eGameState.RecordingEnabled);

    private void AudioButtonEventHandler(AudioButtonEvent step)
    {
        switch (step.ButtonID)
        {
            case RecordingPressed:
                StopCurrentPlayback();
                EnableLayout(eGameState.RecordingDisabled);
                break;
            case RecordingStarted:
                EnableLayout(eGameState.RecordingInProgress);
                break;
            case RecordingFinished:
                var isKept = KeepRecording(step, currentlySelected);
                // A new attempt that isn't kept also clears the id of an earlier one, so the card
                // counts as unrecorded and ProgressRound can return to it.
                ActivityLayout.AudioRecordingGuids[currentlySelected] = isKept ? step.AudioClipGuid : null;
                EnableLayout(eGameState.RecordingDisabled);
                if (isKept) AnswerGiven("", zCorrect: true, zIsRecording: true);
                break;
            case RecordingAnimFinished when IsRecorded(currentlySelected):
                PlayRecordedClip(currentlySelected, eAudioType.RecordingTest);
                break;
            // Reached after a finished animation only if nothing was kept, as the guarded case
            // above comes first. A cancelled attempt leaves an earlier id alone, so the state is
            // then ReRecrodingEnabled.
            case RecordingAnimFinished or RecordingCancelled:
                SetRecordingEnabled();
                break;
        }
    }

    /// <summary>Goes on to the next card, or else to the first that has no recording.</summary>
    private void ProgressRound()
    {
        lastRecordedClip = currentlySelected;
        ReportProgress(state.ToString());
        var next = currentlySelected + 1;
        // If cards 0 to 2 of five are recorded and 0 is done again, card 1 needs nothing and the
        // search gives 3. After card 4 it finds any gap left behind; without a gap IndexOf gives
        // -1, which is no card.
        TriggerButton(next < RoundCount && !IsRecorded(next) ? next : Array.IndexOf(ActivityLayout.AudioRecordingGuids, null));
    }
}

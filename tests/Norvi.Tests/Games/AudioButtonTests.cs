/*
 * Works the app's record button by pointer and keys, with a fed microphone in place of a real one,
 * and checks the events it sends, the recordings it keeps and the dialogs it causes. The
 * constructor brings the app to its browse screen, plugs in the microphone, collects every
 * AudioButtonEvent in a list and puts a button on the overlay. Use turns a case's name into
 * gestures, which Hold and Press send to the host; Steps then gives the collected events as one
 * string to compare.
 */
using Norvi.app.activities.browse;
using Norvi.app.audio;
using Norvi.app.events.game;
using Norvi.app.ui;
using Norvi.app.ui.components;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.Tests.Media;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Games;

[Collection(ApplicationTests.Name)]
public sealed class AudioButtonTests : IDisposable
{
    private const string Whole = "Pressed Started Finished AnimFinished";

    private readonly TestApp app = new();
    private readonly List<AudioButtonEvent> sent = [];
    private readonly IDisposableEventRegister events = EventQueue.CreateEventRegistry();
    private readonly FedMicrophone microphone;
    private readonly AudioButton button;

    public AudioButtonTests()
    {
        app.UntilShown<BrowseActivity>();
        microphone = FedMicrophone.Plug("Headset", Tone.Clip(1));
        events.RegisterEventHandler<AudioButtonEvent>(sent.Add);
        button = GameObjectUtils.CreateContext().CreatePrefab<AudioButton>(PracticeTemplates.RecordButtonPath);
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.OverlayLayer, button.Object);
        button.Rect.Place(new(.5f), new(88));
        app.Pass(1);
    }

    private static AudioRecordingController Recorder => AudioManager.Instance.RecordingController;

    /// <summary>
    /// Cuts the common beginning off each name, so RecordingPressed reads as Pressed.
    /// </summary>
    private string Steps => string.Join(' ', sent.Select(step => $"{step.ButtonID}"["Recording".Length..]));

    public void Dispose()
    {
        events.Dispose();
        app.Dispose();
    }

    /// <summary>
    /// What is done, the steps expected from it, and the number of dialogs. "Pressed Started"
    /// without an end means that the recording goes on after the release, except where the button
    /// is destroyed.
    /// </summary>
    [Theory]
    [InlineData("held for a second", Whole, 0)]
    [InlineData("let go too early", "Pressed Started", 0)]
    [InlineData("clicked again before it is lit", "Pressed Started", 0)]
    [InlineData("clicked again when it is lit", "Pressed Started", 0)]
    [InlineData("clicked twice", Whole, 0)]
    [InlineData("held too long", Whole, 0)]
    [InlineData("keys", Whole, 0)]
    [InlineData("impatient keys", "Pressed Started", 0)]
    [InlineData("hidden while it comes to rest", Whole, 0)]
    [InlineData("right mouse button", "", 0)]
    [InlineData("switched off", "", 0)]
    [InlineData("no microphone", "Cancelled", 1)]
    [InlineData("no permission", "Cancelled", 1)]
    [InlineData("a dead microphone", "Pressed Cancelled", 1)]
    [InlineData("unplugged", Whole, 1)]
    [InlineData("unplugged before it is lit", "Pressed Cancelled", 1)]
    [InlineData("discarded while it starts", "Pressed", 0)]
    [InlineData("discarded before it is lit", "Pressed", 0)]
    [InlineData("destroyed", "Pressed Started", 0)]
    public void The_screen_hears_of_each_step_once(string use, string expected, int dialogs)
    {
        Use(use);
        app.Pass(4);

        Assert.Equal(expected, Steps);
        var goesOn = expected == "Pressed Started" && use != "destroyed";
        Assert.Equal((goesOn, goesOn), (Recorder.CurrentlyRecording, microphone.IsOpen));
        // A recording counts while it runs and once it is complete; a cancelled or discarded one
        // leaves nothing behind.
        Assert.Equal(goesOn || expected == Whole ? 1 : 0, Recorder.RecordingCount);
        // The pattern also fails when the destroyed button no longer has the component.
        Assert.Equal(use is not ("switched off" or "destroyed"), button.Get<Button>() is { Interactable: true });
        // Dialogs can follow one another, so each is dismissed and counted until none is left. A
        // missing permission has to show the same text as a missing microphone.
        var shown = 0;
        for (; ModalManager.IsDisplayingModal; shown++)
        {
            Assert.True(app.Sees("No Microphone Found"));
            ModalManager.CurrentModalDismiss();
            app.Pass(1);
        }
        Assert.Equal(dialogs, shown);
        Assert.Empty(app.Faults);
    }

    [Fact]
    public void Each_recording_has_a_name_of_its_own_and_begins_after_the_sound_that_announces_it()
    {
        Hold(2);
        app.Pass(1);
        Hold(2);

        // A complete recording sends four events with Finished as the third, so the two names are
        // at 2 and 2 + 4.
        var (first, second) = (sent[2].AudioClipGuid!, sent[6].AudioClipGuid!);
        Assert.NotEqual(first, second);
        // Until the second recording is finished, its first two events still carry the name of the
        // first. Its last event is missing because Hold returns two frames after the release.
        Assert.Equal([null, null, first, null, first, first, second], sent.Select(step => step.AudioClipGuid));
        // Held for 2 s, but the announcing sound takes up the beginning.
        Assert.InRange(Recorder.GetRecordedClip(first)!.RecordedClip.Length, 1.4, 1.75);
    }

    [Theory]
    [InlineData("let go", 2)]
    [InlineData("full", 9)]
    [InlineData("unplugged", 9)]
    public void It_is_lit_exactly_while_sound_is_kept(string end, double held)
    {
        // Three seconds is less than the 9 s the button is held, so the "full" case ends by the
        // limit and not by the release.
        Recorder.SetMaxRecordingLength(3);
        var face = button.Object.Descendants("recordingIndicator").Single().Get<Image>()!;
        var lit = 0.0;
        Press(true);
        for (var (start, isPlugged) = (Clock.Now, true); Clock.Now < start + held; app.NextFrame())
        {
            // Any colour but white counts as lit, whatever its alpha. The time is summed in whole
            // frames, hence the tolerance below.
            if (face.Color.WithAlpha(1) != Color.White) lit += Clock.Delta;
            // Goes on to unplug only once, 1.5 s after the press, and only in that case.
            if (end != "unplugged" || !isPlugged || Clock.Now < start + 1.5) continue;
            microphone.Unplug();
            isPlugged = false;
        }
        Press(false);
        app.Pass(1);

        Assert.Equal(Whole, Steps);
        Assert.Equal(lit, Recorder.GetRecordedClip(sent[2].AudioClipGuid!)!.RecordedClip.Length, .04);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_fault_costs_one_recording(bool isInPress)
    {
        var faults = 1;
        if (isInPress) Recorder.RecordingActive.Start += Fail;
        else Recorder.RecordingActive.End += Fail;
        Hold(1);
        app.Pass(1);
        Assert.Equal(AudioButtonEvent.eButtonID.RecordingCancelled, sent[^1].ButtonID);
        Assert.Equal((false, 0), (microphone.IsOpen, Recorder.RecordingCount));

        Hold(1);
        // Finished is still the last event here, as the animation has not yet ended two frames
        // after the release.
        Assert.Equal(AudioButtonEvent.eButtonID.RecordingFinished, sent[^1].ButtonID);
        Assert.Contains("Out of order", Assert.Single(app.Faults));

        // Throws on the first call only: the counter goes from 1 to 0. The handler stays attached,
        // so the second recording passes through it and succeeds.
        Task Fail(AudioEventStatus status) => faults-- > 0 ? throw new IOException("Out of order") : Task.CompletedTask;
    }

    /// <summary>
    /// Cases that need gestures of their own return from the switch. The others, "held for a
    /// second" among them, go on to set up button, permission and microphone, and then share one
    /// hold of a second.
    /// </summary>
    private void Use(string use)
    {
        switch (use)
        {
            case "let go too early":
                Hold(.3);
                return;
            case "clicked again before it is lit":
                Hold(.1);
                Hold(.1);
                return;
            case "clicked again when it is lit":
                Hold(.1);
                app.Pass(.3);
                Hold(.2);
                return;
            case "clicked twice":
                Hold(.3);
                app.Pass(.6);
                Hold(.1);
                return;
            case "held too long":
                Recorder.SetMaxRecordingLength(2);
                // Checked while the button is still down: the 2 s limit has already brought all
                // four steps, and the release must add none.
                Hold(5, () => Assert.Equal(4, sent.Count));
                return;
            case "keys":
                Focus.Current = button.Object;
                app.Press(Key.Space);
                app.Pass(1);
                app.Press(Key.Return);
                return;
            case "impatient keys":
                Focus.Current = button.Object;
                // Three quick presses have to leave one recording running, with no step sent
                // twice.
                foreach (var pause in (double[])[.2, .2, .2])
                {
                    app.Press(Key.Space);
                    app.Pass(pause);
                }
                return;
            case "hidden while it comes to rest":
                Hold(1);
                button.Object.ActiveSelf = false;
                return;
            case "right mouse button":
                Hold(1, pressed: PointerButton.Secondary);
                return;
            case "unplugged":
                Hold(1, microphone.Unplug);
                return;
            case "unplugged before it is lit":
                Hold(.2, microphone.Unplug);
                return;
            case "discarded before it is lit":
                Hold(.2, button.Discard);
                return;
            case "destroyed":
                Hold(1, button.Object.Destroy);
                return;
            case "discarded while it starts":
                // With a dead microphone the recording does not get past its start, so the discard
                // falls into that phase.
                microphone.IsDead = true;
                Hold(.5, button.Discard);
                return;
        }
        button.TrySetButtonInteractable(use != "switched off");
        Microphone.IsPermitted = use != "no permission";
        microphone.IsDead = use == "a dead microphone";
        if (use == "no microphone") microphone.Unplug();
        Hold(1);
    }

    /// <summary>
    /// The action runs while the button is still down. The two frames after it let its effect show
    /// before the release, and the last two let the release be handled.
    /// </summary>
    private void Hold(double seconds, Action? beforeRelease = null, PointerButton pressed = PointerButton.Primary)
    {
        Press(true, pressed);
        app.Pass(seconds);
        beforeRelease?.Invoke();
        app.Frames(2);
        Press(false, pressed);
        app.Frames(2);
    }

    private void Press(bool isDown, PointerButton pressed = PointerButton.Primary)
    {
        // Looked up at each call, so the pointer follows the layout. In the "destroyed" case the
        // release still reads it after the button is gone.
        var point = button.Rect.WorldRect.Center;
        app.Host.Send(new PointerMoved(point));
        app.Host.Send(new PointerPressed(point, pressed, isDown));
    }
}

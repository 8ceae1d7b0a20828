using Slider = Norvi.Engine.Slider;

namespace Norvi.app.activities.debug;

/// <summary>A slider over the whole video, and the buttons that play it. Moving the slider only says where the next play begins.</summary>
public sealed class VideoTimeline(VideoController videoController) : Component
{
    /// <summary>A video that rests beyond this share of its length begins anew.</summary>
    private const float End = .99f;

    private VideoKeyframeLayout? layout;
    private bool isHeld;
    private bool wasForcePaused;

    [Part] private readonly Slider slider = null!;
    [Part] private readonly IconButton playButton = null!;
    [Part] private readonly IconButton pauseButton = null!;
    [Part] private readonly IconButton playSectionButton = null!;

    private float Duration => videoController.Duration;

    public void Initialize(VideoKeyframeLayout state) => (layout, slider.Value) = (state, 0);

    public void PlayVideo() => PlayVideoSection(slider.Value * Duration, Duration);

    public void PauseVideo() => videoController.QueuePause();

    /// <summary>From one second of the video to another.</summary>
    public void PlayVideoSection(float start, float stop)
    {
        if (!(Duration > 0)) return;
        slider.Value = start / Duration;
        videoController.QueuePlayClip(start, stop, mute: false);
    }

    /// <summary>All of the marker that is being edited.</summary>
    public void PlayVideoSection()
    {
        if (layout?.ActiveMarker is not { } marker) return;
        PlayVideoSection(marker.NarratorStart / 1000f, ((marker as VideoData.Dialogue)?.Actor2Stop ?? marker.Actor1Stop) / 1000f);
    }

    protected override void OnStart()
    {
        playButton.Button.Clicked += PlayVideo;
        pauseButton.Button.Clicked += PauseVideo;
        playSectionButton.Button.Clicked += PlayVideoSection;
        slider.Object.Components.Add(new SliderHand(this));
    }

    protected override void OnUpdate()
    {
        var isPlaying = videoController.Playing;
        playButton.Button.Interactable = !isPlaying;
        pauseButton.Button.Interactable = isPlaying;
        if (isHeld) return;
        if (!(Duration > 0))
        {
            slider.Value = 0;
        }
        else if (isPlaying)
        {
            slider.Value = videoController.CurrentTime / Duration;
        }
        else if (slider.Value >= End)
        {
            slider.Value = 0;
            PauseVideo();
        }
    }

    private void OnSliderClick()
    {
        (isHeld, wasForcePaused) = (true, videoController.Playing);
        PauseVideo();
    }

    private void OnSliderPointerUp()
    {
        if (isHeld && wasForcePaused) PlayVideo();
        isHeld = false;
    }

    /// <summary>Hears the pointer beside the slider, which moves its handle by itself.</summary>
    private sealed class SliderHand(VideoTimeline timeline) : Component, IPointerDown, IPointerUp
    {
        public void OnPointerDown(PointerEvent e)
        {
            if (e.Button == PointerButton.Primary) timeline.OnSliderClick();
        }

        public void OnPointerUp(PointerEvent e)
        {
            if (e.Button == PointerButton.Primary) timeline.OnSliderPointerUp();
        }
    }
}

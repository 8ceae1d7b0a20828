namespace Norvi.app.ui;

/// <summary>A show of slides, one at a time, with a row of markers below. (The control that chooses a number is the engine's.)</summary>
public sealed class Slider : Component
{
    private readonly List<SceneObject> m_Slides = [];
    private readonly List<float> m_SlideTimes = [];
    private SliderType sliderType;
    private bool autoPlay;
    private bool loopSlides = true;
    private double autoPlayStartTime;

    [Part(Optional = true)] private readonly ProgressPips? m_ProgressPips = null;
    [Part] private readonly SceneObject m_SlideParent = null!;
    [Part(Optional = true)] private readonly Button? m_SlideButton = null;

    public int Length => m_Slides.Count;

    /// <summary>Counted from 0.</summary>
    public int CurrentSlide { get; private set; }

    /// <summary>Seconds that a slide stays while the show runs by itself.</summary>
    public float this[int slide] => m_SlideTimes[slide];

    public void AddSlide(SceneObject? slide, float slideTime)
    {
        if (slide is null) return;
        m_Slides.Add(slide);
        m_SlideTimes.Add(slideTime);
        slide.SetParent(m_SlideParent);
        ShowSlide(0, sendEvent: false);
    }

    public void InitialiseSlider(IGameObjectContext context, bool createPips, bool enableInteraction)
    {
        if (createPips) CreateSlidePips(context);
        EnableSlideButton(enableInteraction);
        ShowSlide(0, sendEvent: true);
    }

    /// <summary>Makes a marker for each slide.</summary>
    public void CreateSlidePips(IGameObjectContext context)
    {
        if (m_ProgressPips is not null)
        {
            m_ProgressPips.Object.ActiveSelf = true;
            m_ProgressPips.CreateProgressPips(context, Length);
        }
        ShowSlide(0, sendEvent: true);
    }

    public void NextSlide()
    {
        if (Length == 0) return;
        var next = CurrentSlide + 1;
        if (autoPlay && !loopSlides && next >= Length - 1) autoPlay = false;
        if (next >= Length && !loopSlides) return;
        ShowSlide(next % Length, sendEvent: true);
    }

    /// <summary>Goes on by itself after each slide's time.</summary>
    public void AutoPlay(bool loopSlides, SliderType type)
    {
        (autoPlay, this.loopSlides, sliderType) = (true, loopSlides, type);
        ResetTimer();
    }

    public void AutoPlayFinished() => autoPlay = false;

    /// <summary>Gives the present slide its whole time again.</summary>
    public void ResetTimer() => autoPlayStartTime = Clock.Now;

    public void EnableSlideButton(bool enable)
    {
        if (m_SlideButton is not null) m_SlideButton.Interactable = enable;
    }

    /// <summary>Forgets the slides, which stay where they are.</summary>
    public void ClearSlider()
    {
        m_Slides.Clear();
        m_SlideTimes.Clear();
        CurrentSlide = 0;
    }

    protected override void OnUpdate()
    {
        if (autoPlay && CurrentSlide < Length && Clock.Now - autoPlayStartTime > m_SlideTimes[CurrentSlide]) NextSlide();
    }

    private void ShowSlide(int index, bool sendEvent)
    {
        if (Length == 0) return;
        ResetTimer();
        CurrentSlide = index;
        if (sendEvent) EventQueue.SendEvent(new SliderUpdateSlideEvent(sliderType, index + 1, Length));
        for (var slide = 0; slide < Length; slide++) m_Slides[slide].ActiveSelf = slide == index;
        m_ProgressPips?.UpdatePips(index + 1);
        DynamicUIManager.UpdateUIElements(full: false).RunWithoutAwait();
    }
}

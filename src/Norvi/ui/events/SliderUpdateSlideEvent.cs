/*
 * Carries the position and the total of a slider's slides, so that handlers can tell from the
 * event alone how near the end is.
 */
namespace Norvi.app.events.ui;

/// <summary>Another slide shows.</summary>
public sealed class SliderUpdateSlideEvent(SliderType sliderType, int slideIndex, int totalNumberOfSlides) : QueuedEvent
{
    public SliderType m_SliderType { get; } = sliderType;

    /// <summary>Counted from 1.</summary>
    public int m_SlideIndex { get; } = slideIndex;

    public int m_TotalNumberOfSlides { get; } = totalNumberOfSlides;

    public bool IsOnLastSlide => m_SlideIndex == m_TotalNumberOfSlides;

    /// <summary>
    /// With 5 slides this holds at index 4; a single slide is last but not penultimate.
    /// </summary>
    public bool IsOnPenultimateSlide => m_TotalNumberOfSlides == m_SlideIndex + 1;

    public override string ToString() => $"[SliderCompletedEvent] , {m_SliderType}  slide {m_SlideIndex} of {m_TotalNumberOfSlides}";
}

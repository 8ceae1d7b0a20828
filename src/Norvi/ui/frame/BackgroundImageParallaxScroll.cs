using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Moves a background more slowly than the contents that scroll above it.</summary>
public sealed class BackgroundImageParallaxScroll : Component
{
    private const float VerticalRange = 0.15f;
    private const float HorizontalRange = 0.25f;

    private IDisposableEventRegister? events;
    private float mScrollPosition;
    private bool mWaiting;
    private bool mAnimate;

    [Part(Optional = true)] public ScrollBar? m_VerticalScrollbar { get; set; }
    [Part(Optional = true)] public ScrollBar? m_HorizontalScrollbar { get; set; }
    [Part] public RectTransform? m_BackgroundRect { get; set; }

    public void SetHorizontalScrollbar(ScrollBar? scrollbar) => m_HorizontalScrollbar = scrollbar;

    protected override void OnStart()
    {
        events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<UIFinishedUpdatingEvent>(_ => (mAnimate, mWaiting) = (mAnimate || mWaiting, false));
    }

    protected override void OnEnable() => (mScrollPosition, mWaiting) = (0, true);

    protected override void OnUpdate()
    {
        if (!mAnimate || m_BackgroundRect is not { } background) return;
        if (m_VerticalScrollbar is { } vertical)
        {
            Follow((1 - vertical.Value) * (1 - vertical.Size), 0.1f);
            Move(background, new Vector2(0, DeviceClassManager.RectHeight * VerticalRange));
        }
        if (m_HorizontalScrollbar is { } horizontal)
        {
            Follow(1 - horizontal.Value, 0.05f);
            Move(background, new Vector2(DeviceClassManager.RectWidth * HorizontalRange, 0));
        }
    }

    protected override void OnDestroy() => events?.Dispose();

    /// <summary>Comes nearer by a share of the way, and arrives where the rest can't be seen.</summary>
    private void Follow(float target, float share)
    {
        var way = target - mScrollPosition;
        mScrollPosition = MathF.Abs(way) < 0.0005f ? target : mScrollPosition + way * share;
    }

    /// <summary>The background is longer than its place by the range, so that it never ends on the screen.</summary>
    private void Move(RectTransform background, Vector2 range)
    {
        background.OffsetMin = (mScrollPosition - 1) * range;
        background.OffsetMax = mScrollPosition * range;
    }
}

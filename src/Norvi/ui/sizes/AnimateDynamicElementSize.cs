using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Unfolds its object or folds it up: by its height on the screen, by the room it takes, or both.</summary>
public sealed class AnimateDynamicElementSize : DynamicUIElement
{
    private double startTime;
    private float duration;
    private bool animate;

    public enum AnimationType
    {
        Expand = 0,
        Collapse = 1,
    }

    public AnimationType mAnimationType { get; set; }
    public bool m_UpdateHeightScale { get; set; }
    public bool m_UpdateFlexibleSize { get; set; }
    public float m_FlexibleSizeMax { get; set; } = 1;

    /// <summary>The height that the unfolded object takes of its group; none where it only grows with the spare room.</summary>
    public float? m_HeightMax { get; set; }

    /// <summary>From folded, 0, to unfolded, 1.</summary>
    public Curve m_Curve { get; set; } = new(Easing.Out);

    public void StartAnimation(float seconds, AnimationType type)
    {
        (duration, mAnimationType, startTime, animate) = (seconds, type, Clock.Now, true);
        SetMinSize();
    }

    public void SetMinSize() => SetSize(0);

    public void SetMaxSize() => SetSize(1);

    public void SetHeightScale(float height) => Rect.Scale = new Vector2(1, height);

    protected override void OnStart()
    {
        if (Get<LayoutElement>() is null) Log.Warning("Couldn't find layout element");
        if (animate) return;
        if (mAnimationType == AnimationType.Collapse) SetMaxSize();
        else SetMinSize();
    }

    protected override void OnUpdate()
    {
        if (!animate) return;
        var elapsed = (float)(Clock.Now - startTime);
        animate = elapsed < duration;
        var position = animate ? elapsed / duration : 1;
        SetSize(m_Curve.At(mAnimationType == AnimationType.Collapse ? 1 - position : position));
    }

    private void SetSize(float share)
    {
        if (m_UpdateHeightScale) SetHeightScale(share);
        if (Get<LayoutElement>() is not { } element) return;
        if (m_UpdateFlexibleSize) element.FlexibleHeight = share * m_FlexibleSizeMax;
        if (m_HeightMax is { } height) element.MinHeight = element.PreferredHeight = share * height;
    }
}

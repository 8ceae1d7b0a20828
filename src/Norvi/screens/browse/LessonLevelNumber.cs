using System.Globalization;

namespace Norvi.app.activities.browse;

/// <summary>The number at the beginning of a level, in a ring that fills when the learner has got there.</summary>
public sealed class LessonLevelNumber : TimedAnimation
{
    private const float AddedWhite = 0.4f;

    private float mProgress;

    [Part] private readonly Ring mRing = null!;
    [Part] private readonly Ring mProgressFill = null!;
    [Part] private readonly Ring mProgressPie = null!;
    [Part] private readonly Label numberLabel = null!;

    public void SetText(int number) => numberLabel.Text = number.ToString(CultureInfo.CurrentCulture);

    /// <summary>White, or nearly the colour of the ground.</summary>
    public void SetTinted(bool white)
    {
        var faint = ColorUtil.ShiftToWhite(ColourSwitcher.CurrentColor, AddedWhite).WithAlpha(1);
        numberLabel.Color = mRing.Color = white ? Color.White : faint;
    }

    /// <summary>Begins after the next refresh of the interface and the delay.</summary>
    public void AnimateProgress(float progress, float delay, float duration)
    {
        InitialiseAnimation(duration, delay);
        mProgress = progress;
        SetTinted(progress > 0);
    }

    protected override void UpdateAnimation(float value) => mProgressFill.Amount = mProgressPie.Amount = mProgress * value;
}

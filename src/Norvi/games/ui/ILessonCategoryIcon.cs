namespace Norvi.app.ui;

/// <summary>The icon of a lesson category with its progress, for the recap of a game. The home screen has these icons.</summary>
public interface ILessonCategoryIcon
{
    /// <param name="phraseCode">Names the category.</param>
    void SetIcon(string? phraseCode);

    void SetProgress(float progress, bool immediately);

    float GetProgressFillAmount();
}

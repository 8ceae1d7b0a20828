using Norvi.app.ui.localization;

namespace Norvi.app.ui;

/// <summary>The icon of a lesson category with its progress, for the recap of a game. The home screen has these icons.</summary>
public interface ILessonCategoryIcon
{
    void SetIcon(GUIPhraseKey category);

    void SetProgress(float progress, bool immediately);

    float GetProgressFillAmount();
}

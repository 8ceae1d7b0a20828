/*
 * Keeps the language whose medals are shown, fixed at construction, beside the current page, which
 * Initialise sets.
 */
namespace Norvi.app.activities.browse;

/// <summary>The state of the screen of medals.</summary>
public sealed class AchievementsLayout(Language language = Language.Unknown) : IActivityLayout
{
    public ActivityPage.ePage CurrentPage { get; private set; }
    public Language CurrentLanguage { get; } = language;

    public void Initialise(ActivityPage.ePage page) => CurrentPage = page;
}

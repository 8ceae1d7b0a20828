/*
 * Builds the panel's menu: a scrolling column with a button for each tool, whose press switches to
 * that tool's activity. The base class makes the column and the buttons and lays the page out, so
 * a new tool needs only another Add line here.
 */
namespace Norvi.app.activities.debug;

/// <summary>A button for each tool.</summary>
public sealed class DebugPanelUI() : DebugUI<DebugPanelLayout>("Debug Panel")
{
    public override Task LoadAllPrefabs(IActivityUIContext<DebugPanelLayout> context)
    {
        Remove();
        var list = CreateList(context.GameObjectContext);
        Add("questionSettingsBtn", QuestionSettingsUI.Title, "UIAtlas/Settings", GoTo<QuestionSettingsActivity, QuestionSettingsLayout>);
        Add("videoKeyframeToolBtn", VideoKeyframeUI.Title, "UIAtlas/ActivityIcon-Video-Practice", GoTo<VideoKeyframeActivity, VideoKeyframeLayout>);
        Add("phraseDebugBtn", PhraseDebugUI.Title, "UIAtlas/ButtonIcon-PlayPhrase", GoTo<PhraseDebugActivity, PhraseDebugLayout>);
        return Task.CompletedTask;

        void Add(string name, string text, string icon, Action open) =>
            AddButton(context.GameObjectContext, list, name, text, icon, open).Get<ButtonFace>()!.IsMain = false;
    }

    /// <summary>
    /// The type arguments alone tell the screens apart, so GoTo can be passed as the plain Action
    /// that a button takes.
    /// </summary>
    private static void GoTo<T, U>()
        where T : class, IActivityLoader<U>, new()
        where U : class, IActivityLayout =>
        ActivityManager.SwitchToActivity<T, U>().RunWithoutAwait();
}

namespace Norvi.app.ui;

/// <summary>Makes the widgets of one screen or dialog, and destroys them all with itself.</summary>
public interface IGameObjectContext : IDisposable
{
    /// <summary>Brings a row of a phrase list up to date.</summary>
    /// <param name="index">The row's place in its list.</param>
    /// <param name="button">The row.</param>
    delegate void RefreshButtonCallback(int index, WebKitScrollListButton button);

    /// <summary>Empties the object at once, also of widgets that others made.</summary>
    void DeleteAllChildren(SceneObject parent);

    void Destroy(SceneObject item);

    /// <summary>Adds a row to a list of phrases. The callback is called whenever the row becomes active, for the first time in this call.</summary>
    WebKitScrollListButton AddPrefabButtonToScrollListWithWebViewText(
        SceneObject content, SceneObject buttonTemplate, string buttonText, Language language, bool tickState, RefreshButtonCallback? refreshCallback);

    /// <summary>A copy of the template that fits the window's orientation.</summary>
    T CreateDeviceClassSpecificPrefab<T>(string prefabPath) where T : class;

    /// <summary>The template's own object, which is never shown.</summary>
    SceneObject? LoadPrefab(string prefabPath);

    /// <summary>A copy of an object that a template made.</summary>
    /// <exception cref="OperationCanceledException">This context has gone with its screen.</exception>
    T InstantiateAs<T>(SceneObject template) where T : class;

    /// <summary>A new widget. It lies in no screen until it is attached somewhere.</summary>
    /// <exception cref="KeyNotFoundException">No template has this path.</exception>
    /// <exception cref="OperationCanceledException">This context has gone with its screen.</exception>
    T CreatePrefab<T>(string prefabPath) where T : class;
}

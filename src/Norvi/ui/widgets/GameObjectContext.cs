/*
 * Tracks the widgets made for one owner in a set, so that disposing the context destroys those
 * still in it. The creating methods end in Keep, which refuses once disposed, records the object
 * and parks it under the top level until a caller attaches it. Destroying a widget here also takes
 * it out of the set.
 */
namespace Norvi.app.ui;

/// <summary>Remembers every object it made.</summary>
internal sealed class GameObjectContext : IGameObjectContext
{
    private readonly HashSet<SceneObject> objects = [];
    private bool isDisposed;

    public void DeleteAllChildren(SceneObject parent)
    {
        if (!parent.Alive)
        {
            Log.Error("GameObject does not exist anymore!");
            return;
        }
        // Walks backwards so that a child leaving the list does not shift those still to be
        // visited.
        for (var index = parent.Children.Count - 1; index >= 0; index--) Destroy(parent.Children[index]);
    }

    public void Destroy(SceneObject item)
    {
        objects.Remove(item);
        item.Destroy();
    }

    /// <summary>
    /// Fills the row while it is inactive and activates it last, so the first activation already
    /// finds text, tick state and callback in place. The height is taken after the text and
    /// language are set, because it depends on them.
    /// </summary>
    public WebKitScrollListButton AddPrefabButtonToScrollListWithWebViewText(
        SceneObject content, SceneObject buttonTemplate, string buttonText, Language language, bool tickState,
        IGameObjectContext.RefreshButtonCallback? refreshCallback)
    {
        var row = InstantiateAs<WebKitScrollListButton>(buttonTemplate);
        row.Object.ActiveSelf = false;
        row.Text.Text = buttonText;
        row.Object.SetParent(content);
        row.m_Tick.SetState(tickState);
        row.mRefreshCallback = refreshCallback;
        if (row.Text.Get<DynamicTextStyleTMP>() is { } style) style.LanguageOverride = language;
        row.Object.Find<ResponsiveTextElement>(inactiveToo: true)?.GetHeightFromText();
        row.Object.ActiveSelf = true;
        return row;
    }

    public T CreateDeviceClassSpecificPrefab<T>(string prefabPath) where T : class
    {
        // Throws alike when no template has the path and when the template lacks the orientation
        // component.
        var choice = LoadPrefab(prefabPath)?.Get<DeviceOrientationSpecificPrefab>()
            ?? throw new KeyNotFoundException($"There is no template for both orientations \"{prefabPath}\".");
        return CreatePrefab<T>(choice.GetPrefab());
    }

    public SceneObject? LoadPrefab(string prefabPath) => GameObjectUtils.LoadTemplate(prefabPath);

    public T InstantiateAs<T>(SceneObject template) where T : class => Keep<T>(template.Copy());

    public T CreatePrefab<T>(string prefabPath) where T : class => Keep<T>(Templates.Create(prefabPath));

    public void Dispose()
    {
        // Set first, so that anything created from here on is refused by Keep.
        isDisposed = true;
        foreach (var item in objects.ToArray()) item.Destroy();
        objects.Clear();
    }

    private T Keep<T>(SceneObject made) where T : class
    {
        if (isDisposed) throw new OperationCanceledException("The screen or dialog that this widget is for has gone.");
        // Recorded before the conversion: if the object has no T, As logs an error and returns
        // null, yet Dispose still destroys the object.
        objects.Add(made);
        made.SetParent(GameObjectUtils.TopLevel);
        return GameObjectUtils.As<T>(made);
    }
}

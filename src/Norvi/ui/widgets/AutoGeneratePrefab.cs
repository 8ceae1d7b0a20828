namespace Norvi.app.ui;

/// <summary>A widget that is made when it is first needed.</summary>
public interface IAutoPrefab<out T> where T : class
{
    T? Prefab { get; }
    SceneObject? gameObject { get; }
    RectTransform? transform { get; }
    bool HasLoadedPrefab { get; }
    void Delete();
}

/// <summary>Makes its one widget through a screen's context, which destroys it with the screen.</summary>
/// <param name="context">Makes the widget.</param>
/// <param name="path">The widget's template.</param>
/// <param name="manualLoad">Whether only <see cref="Load"/> makes the widget, and reading <see cref="Prefab"/> does not.</param>
public class AutoGeneratePrefab<T>(IGameObjectContext context, string path, bool manualLoad = false) : IAutoPrefab<T> where T : class
{
    private T? prefabReference;

    /// <summary>Null only while the widget has to be loaded by hand and was not.</summary>
    public T Prefab => manualLoad ? Existing! : Load();

    public SceneObject? gameObject => Prefab is { } widget ? GameObjectUtils.ObjectOf(widget) : null;

    public RectTransform? transform => gameObject?.Rect;

    public bool HasLoadedPrefab => Existing is not null;

    private T? Existing => prefabReference is { } widget && GameObjectUtils.ObjectOf(widget).Alive ? widget : null;

    /// <param name="force">Makes another one even when there is one already, which stays until the context ends.</param>
    public T Load(bool force = false)
    {
        if (!force && Existing is { } widget) return widget;
        return prefabReference = context.CreatePrefab<T>(path);
    }

    public void Delete()
    {
        if (Existing is { } widget) context.Destroy(GameObjectUtils.ObjectOf(widget));
        prefabReference = null;
    }
}

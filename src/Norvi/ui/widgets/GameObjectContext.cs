namespace Norvi.app.ui;

/// <summary>Remembers every object it made.</summary>
internal sealed class GameObjectContext : IGameObjectContext
{
    private readonly HashSet<SceneObject> objects = [];

    public void DeleteAllChildren(SceneObject parent)
    {
        if (!parent.Alive)
        {
            Log.Error("GameObject does not exist anymore!");
            return;
        }
        foreach (var child in parent.Children.Reverse().ToArray()) Destroy(child);
    }

    public void Destroy(SceneObject item)
    {
        objects.Remove(item);
        item.Destroy();
    }

    public T CreateDeviceClassSpecificPrefab<T>(string prefabPath) where T : class =>
        throw new NotImplementedException(prefabPath);

    public SceneObject? LoadPrefab(string prefabPath) => GameObjectUtils.LoadTemplate(prefabPath);

    public T InstantiateAs<T>(SceneObject template) where T : class => Keep<T>(template.Copy());

    public T CreatePrefab<T>(string prefabPath) where T : class => Keep<T>(Templates.Create(prefabPath));

    public void Dispose()
    {
        foreach (var item in objects) item.Destroy();
        objects.Clear();
    }

    private T Keep<T>(SceneObject made) where T : class
    {
        objects.Add(made);
        made.SetParent(GameObjectUtils.TopLevel);
        return GameObjectUtils.As<T>(made);
    }
}

namespace Norvi.app.ui;

/// <summary>Keeps the widgets that a filtered list does not show, so that they need not be made again.</summary>
public sealed class ElementCache<TKey, TElement> : IDisposable where TKey : notnull where TElement : Component
{
    private readonly Dictionary<TKey, TElement> elementCache;
    private readonly SceneObject root;

    public ElementCache(string name, IEqualityComparer<TKey>? comparer = null)
    {
        elementCache = new Dictionary<TKey, TElement>(comparer);
        root = new SceneObject(name);
        root.SetParent(GameObjectUtils.TopLevel);
    }

    public IEqualityComparer<TKey> Comparer => elementCache.Comparer;

    /// <exception cref="ArgumentException">An element is kept under this key already.</exception>
    public void StoreElement(TKey key, TElement element)
    {
        element.Object.ActiveSelf = false;
        GameObjectUtils.Park(element.Object, root);
        elementCache.Add(key, element);
    }

    /// <summary>Puts the element under the target and shows it. Null when none is kept under the key.</summary>
    public TElement? RestoreElement(TKey key, SceneObject target)
    {
        if (!elementCache.Remove(key, out var element)) return null;
        if (!target.Alive || !element.Alive) return element;
        if (LayoutManager.CoreLayout is { } layout && target.IsBelow(layout.Object)) layout.AttachGameObjectToParent(target, element.Object);
        else element.Object.SetParent(target);
        element.Object.ActiveSelf = true;
        return element;
    }

    /// <summary>Restores everything, one at a time as the result is walked.</summary>
    public IEnumerable<TElement> Restore(SceneObject target)
    {
        foreach (var key in elementCache.Keys.ToArray())
        {
            if (RestoreElement(key, target) is { } element) yield return element;
        }
    }

    /// <summary>Leaves exactly the wanted elements below the target, in the order of their keys.</summary>
    /// <param name="filterKeys">What is to be seen.</param>
    /// <param name="elements">All elements of the list by their keys, wherever they are.</param>
    /// <param name="target">Holds the list.</param>
    public void Filter(IEnumerable<TKey> filterKeys, IReadOnlyDictionary<TKey, TElement> elements, SceneObject target)
    {
        var keys = filterKeys.ToList();
        var wanted = keys.ToHashSet(Comparer);
        var visible = new Dictionary<TKey, TElement>(Comparer);
        foreach (var (key, element) in elements)
        {
            if (!element.Alive || !element.Object.IsBelow(target)) continue;
            if (wanted.Contains(key)) visible[key] = element;
            else StoreElement(key, element);
        }
        foreach (var (key, element) in elementCache.ToArray())
        {
            if (!element.Alive || !wanted.Contains(key)) continue;
            RestoreElement(key, target);
            visible[key] = element;
        }
        foreach (var key in keys)
        {
            if (visible.TryGetValue(key, out var element)) element.Object.SiblingIndex = int.MaxValue;
        }
    }

    /// <summary>Destroys what is kept.</summary>
    public void Dispose() => root.Destroy();
}

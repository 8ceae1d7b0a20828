namespace Norvi.app.ui;

/// <summary>
/// Widgets of one kind that are costly to make and outlive the screens that show them. A widget is either idle below the pool's
/// own object, or handed out.
/// </summary>
public sealed class ElementPool<T> where T : Component
{
    private readonly T m_Prefab;
    private readonly float m_LoadFactor;
    private readonly SceneObject m_Root;
    private readonly List<T> m_ActiveElements = [];

    /// <param name="template">A widget, itself never shown, that the others are copies of.</param>
    /// <param name="name">Names the pool in the log.</param>
    /// <param name="loadFactor">How much the pool grows when it has run dry.</param>
    public ElementPool(T template, string name, float loadFactor)
    {
        (m_Prefab, m_LoadFactor) = (template, loadFactor);
        m_Root = new SceneObject(name) { ActiveSelf = false };
        m_Root.SetParent(GameObjectUtils.TopLevel);
    }

    /// <summary>Idle and handed out ones.</summary>
    public int Capacity => m_Root.Children.Count + m_ActiveElements.Count;

    /// <summary>Fills the pool up, one widget at a time, over as many frames as that takes.</summary>
    public async Task Reserve(ThrottleTaskPriority priority, int minSize)
    {
        while (Capacity < minSize)
        {
            using var scope = await ThrottleTask.BeginScope(priority);
            CreatePooled();
        }
        Log.Message($"reserved {minSize} elements in [{m_Root.Name}], new capacity is {Capacity}");
    }

    /// <summary>Hands out a widget, active and attached nowhere. A pool that has run dry grows at once.</summary>
    public T Get()
    {
        if (m_Root.Children.Count == 0) Expand();
        var element = m_Root.Children[0].Get<T>()!;
        m_ActiveElements.Add(element);
        element.Object.SetParent(GameObjectUtils.TopLevel);
        element.Object.ActiveSelf = true;
        return element;
    }

    /// <summary>Takes a widget back, out of whatever screen it is in.</summary>
    public void Return(T item)
    {
        m_ActiveElements.Remove(item);
        if (!item.Alive) return;
        item.Object.ActiveSelf = false;
        GameObjectUtils.Park(item.Object, m_Root);
    }

    /// <summary>Those handed out now, in a list of its own.</summary>
    public List<T> GetActiveElements() => [.. m_ActiveElements];

    private void Expand()
    {
        Log.Error($"no free elements in pool [{m_Root.Name}] with capacity {Capacity}, expanding the pool");
        var target = (int)MathF.Ceiling(m_LoadFactor * Math.Max(Capacity, 1));
        Log.Error($"expanded pool capacity for [{m_Root.Name}]. New capacity: {target}.");
        while (m_Root.Children.Count < target) CreatePooled();
    }

    private void CreatePooled()
    {
        var made = m_Prefab.Object.Copy();
        made.ActiveSelf = false;
        made.SetParent(m_Root);
    }
}

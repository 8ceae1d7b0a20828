using System.Collections;

namespace Norvi.Engine;

/// <summary>The components of one object, in the order in which they were added. Serves as a collection initialiser in templates.</summary>
public sealed class ComponentList : IReadOnlyList<Component>
{
    private readonly SceneObject owner;
    private readonly List<Component> items = [];

    internal ComponentList(SceneObject owner) => this.owner = owner;

    public int Count => items.Count;

    public Component this[int index] => items[index];

    public void Add(Component component)
    {
        component.Attach(owner);
        items.Add(component);
        if (owner.ActiveInHierarchy) component.Activate();
    }

    public IEnumerator<Component> GetEnumerator() => items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal void Drop(Component component) => items.Remove(component);
}

/// <summary>The children of one object, first drawn first. Serves as a collection initialiser in templates.</summary>
public sealed class ChildList : IReadOnlyList<SceneObject>
{
    private readonly SceneObject owner;

    internal ChildList(SceneObject owner) => this.owner = owner;

    internal List<SceneObject> Items { get; } = [];

    public int Count => Items.Count;

    public SceneObject this[int index] => Items[index];

    /// <summary>Puts the object under this one, as its last child.</summary>
    public void Add(SceneObject child) => child.SetParent(owner);

    public IEnumerator<SceneObject> GetEnumerator() => Items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

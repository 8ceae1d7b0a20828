namespace Norvi.Engine;

/// <summary>
/// A node of the scene: a named place with components and children. An object works (is updated, drawn, hit) while it
/// hangs below the scene's root and it and all its parents are active.
/// </summary>
public sealed class SceneObject
{
    private bool activeSelf = true;
    private SceneObject? parent;

    /// <summary>Where its template put this object, whatever became of it since.</summary>
    private (SceneObject Parent, int Index)? madeAt;

    public SceneObject(string name = "Object")
    {
        Name = name;
        Rect = new RectTransform(this);
        Components = new ComponentList(this);
        Children = new ChildList(this);
    }

    public string Name { get; set; }

    /// <summary>Place and size. Initialise it in place: <c>Rect = { AnchorMin = … }</c>.</summary>
    public RectTransform Rect { get; }

    public ComponentList Components { get; }

    public ChildList Children { get; }

    public SceneObject? Parent => parent;

    /// <summary>False from the moment of <see cref="Destroy"/> on.</summary>
    public bool Alive { get; private set; } = true;

    public bool ActiveInHierarchy { get; private set; }

    public bool ActiveSelf
    {
        get => activeSelf;
        set
        {
            if (activeSelf == value) return;
            activeSelf = value;
            UpdateActivity();
            // The place that the object takes, or leaves, in its parent's layout.
            if (parent is not null) Layout.MarkDirty(parent);
        }
    }

    /// <summary>Place among the parent's children; later ones are drawn above.</summary>
    public int SiblingIndex
    {
        get => parent?.Children.Items.IndexOf(this) ?? 0;
        set
        {
            if (parent is null) return;
            var siblings = parent.Children.Items;
            var target = Math.Clamp(value, 0, siblings.Count - 1);
            if (siblings[target] == this) return;
            siblings.Remove(this);
            siblings.Insert(target, this);
            Scene.NoteChange();
            Layout.MarkDirty(parent);
        }
    }

    internal bool IsSceneRoot { get; init; }

    /// <summary>How often the object has become active.</summary>
    internal int Wakings { get; private set; }

    /// <summary>The template that made this object, which <see cref="Copy"/> runs again.</summary>
    internal Func<SceneObject>? Template { get; private set; }

    public T Add<T>() where T : Component, new()
    {
        var component = new T();
        Components.Add(component);
        return component;
    }

    /// <summary>The first component of this type or interface.</summary>
    public T? Get<T>() where T : class
    {
        if (!Alive) return null;
        for (var index = 0; index < Components.Count; index++)
        {
            if (Components[index] is T found) return found;
        }
        return null;
    }

    public IEnumerable<T> GetAll<T>() where T : class => Alive ? Components.OfType<T>() : [];

    /// <summary>The first component of this type here or below.</summary>
    public T? Find<T>(bool inactiveToo = false) where T : class => FindAll<T>(inactiveToo).FirstOrDefault();

    public IEnumerable<T> FindAll<T>(bool inactiveToo = false) where T : class
    {
        if (!Alive || (!inactiveToo && !activeSelf)) yield break;
        foreach (var component in Components.OfType<T>().ToArray()) yield return component;
        foreach (var child in Children.ToArray())
        {
            foreach (var component in child.FindAll<T>(inactiveToo)) yield return component;
        }
    }

    /// <summary>The nearest component of this type here or above.</summary>
    public T? FindUp<T>() where T : class
    {
        for (var level = this; level is not null; level = level.parent)
        {
            if (level.Get<T>() is { } found) return found;
        }
        return null;
    }

    /// <summary>The first object of this name below this one.</summary>
    public SceneObject? FindChild(string name) => Descendants(name).FirstOrDefault();

    /// <summary>All objects of this name below this one, nearest to the front first.</summary>
    public IEnumerable<SceneObject> Descendants(string name)
    {
        foreach (var child in Children.ToArray())
        {
            if (child.Name == name) yield return child;
            foreach (var inner in child.Descendants(name)) yield return inner;
        }
    }

    public bool IsBelow(SceneObject other)
    {
        for (var level = parent; level is not null; level = level.parent)
        {
            if (level == other) return true;
        }
        return false;
    }

    /// <summary>
    /// Moves the object under a new parent, as its last child; anchors, offsets and scale stay as they are. Null takes it out of the scene.
    /// A destroyed object stays where it is.
    /// </summary>
    public void SetParent(SceneObject? newParent)
    {
        if (newParent == parent || !Alive) return;
        if (newParent is { Alive: false }) throw new InvalidOperationException($"{newParent.Name} is destroyed and takes no children.");
        if (newParent == this || newParent?.IsBelow(this) == true) throw new InvalidOperationException($"{Name} can't be put below itself.");
        if (parent is not null)
        {
            parent.Children.Items.Remove(this);
            Layout.MarkDirty(parent);
        }
        parent = newParent;
        newParent?.Children.Items.Add(this);
        Rect.Reset();
        UpdateActivity();
        if (newParent is not null) Layout.MarkDirty(newParent);
    }

    /// <summary>Ends the object and all below it: gone at once for everybody who looks, released at the end of the frame.</summary>
    public void Destroy()
    {
        if (!Alive) return;
        var formerParent = parent;
        formerParent?.Children.Items.Remove(this);
        parent = null;
        Die();
        Scene.ReleaseLater(this);
        if (formerParent is null) return;
        Scene.NoteChange();
        Layout.MarkDirty(formerParent);
    }

    /// <summary>A new object like this one was when its template made it, outside the scene.</summary>
    public SceneObject Copy()
    {
        var path = new Stack<int>();
        for (var level = this; level is not null; level = level.madeAt?.Parent)
        {
            if (level.Template is { } template)
            {
                var made = template();
                foreach (var index in path) made = made.Children[index];
                made.SetParent(null);
                return made;
            }
            if (level.madeAt is { } place) path.Push(place.Index);
        }
        throw new InvalidOperationException($"{Name} was not made by a template and can't be copied.");
    }

    public override string ToString() => Name;

    internal void ActivateAsRoot() => UpdateActivity();

    /// <summary>Remembers how this object and everything in it came about.</summary>
    internal void MadeBy(Func<SceneObject> template)
    {
        Template = template;
        RememberPlaces();
    }

    /// <summary>Calls the last callbacks of this object and everything below it.</summary>
    internal void Release()
    {
        foreach (var component in Components.ToArray()) component.Deactivate();
        foreach (var child in Children.ToArray()) child.Release();
        foreach (var component in Components.ToArray()) component.Release();
    }

    private void RememberPlaces()
    {
        for (var index = 0; index < Children.Count; index++)
        {
            var child = Children[index];
            // A template used inside this one is copied by itself.
            if (child.Template is not null) continue;
            child.madeAt = (this, index);
            child.RememberPlaces();
        }
    }

    private void Die()
    {
        Alive = false;
        ActiveInHierarchy = false;
        foreach (var child in Children) child.Die();
    }

    private void UpdateActivity()
    {
        var active = Alive && activeSelf && (IsSceneRoot || parent is { ActiveInHierarchy: true });
        if (active == ActiveInHierarchy) return;
        if (active)
        {
            var woken = new List<SceneObject>();
            Wake(woken);
            // Every part of a template exists, created, before the first of them is enabled.
            foreach (var awake in woken)
            {
                foreach (var component in awake.Components.ToArray())
                {
                    if (awake.ActiveInHierarchy) component.Create();
                }
            }
            foreach (var awake in woken)
            {
                foreach (var component in awake.Components.ToArray())
                {
                    if (awake.ActiveInHierarchy) component.Activate();
                }
            }
        }
        else
        {
            Sleep();
        }
        Scene.NoteChange();
    }

    private void Wake(List<SceneObject> woken)
    {
        ActiveInHierarchy = true;
        Wakings++;
        woken.Add(this);
        Rect.Reset();
        foreach (var child in Children)
        {
            if (child.activeSelf) child.Wake(woken);
        }
    }

    private void Sleep()
    {
        if (!ActiveInHierarchy) return;
        ActiveInHierarchy = false;
        // A callback may wake this object again, or take a child to where it stays awake.
        foreach (var component in Components.ToArray())
        {
            if (!ActiveInHierarchy) component.Deactivate();
        }
        foreach (var child in Children.ToArray())
        {
            if (!ActiveInHierarchy && child.parent == this) child.Sleep();
        }
    }
}

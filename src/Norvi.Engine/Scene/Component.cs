using System.Collections;

namespace Norvi.Engine;

/// <summary>
/// Behaviour of a <see cref="SceneObject"/>. Callbacks that a class does not override cost nothing.
/// <see cref="OnCreate"/> and <see cref="OnEnable"/> run when the object first becomes active, inside the call that made it so.
/// </summary>
public abstract class Component
{
    private SceneObject? owner;
    private bool enabled = true;

    internal bool Created { get; private set; }
    internal bool Started { get; private set; }
    internal bool Running { get; private set; }

    /// <summary>The object that carries this component.</summary>
    public SceneObject Object => owner ?? throw new InvalidOperationException($"{GetType().Name} has no object yet.");

    public RectTransform Rect => Object.Rect;

    /// <summary>False once the object or this component was destroyed, and before there was an object.</summary>
    public bool Alive => owner is { Alive: true };

    /// <summary>Whether this component works while its object is active.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (owner is null) return;
            if (value && owner.ActiveInHierarchy) Activate();
            else if (!value) Deactivate();
        }
    }

    /// <summary>Enabled, on an active object.</summary>
    public bool IsActive => Running && Alive;

    public T? Get<T>() where T : class => owner?.Get<T>();

    /// <summary>Starts work spread over frames. Its first step runs now; it ends with the object's deactivation or destruction.</summary>
    public Routine Run(IEnumerator routine) => Routines.Run(routine, Object);

    /// <summary>Takes this component off its object.</summary>
    public void Remove()
    {
        if (owner is null) return;
        Deactivate();
        // Its last callback may have removed it already.
        if (owner is null) return;
        owner.Components.Drop(this);
        Release();
        owner = null;
    }

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }

    /// <summary>Once, before the first update.</summary>
    protected virtual void OnStart() { }

    /// <summary>Every 20 ms of clock time.</summary>
    protected virtual void OnFixedStep() { }

    protected virtual void OnUpdate() { }

    /// <summary>After all updates, routines and posted work of the frame, before layout.</summary>
    protected virtual void OnLateUpdate() { }

    /// <summary>During layout, when the object's size has changed.</summary>
    protected virtual void OnRectChanged() { }

    /// <summary>The window gained or lost the input focus.</summary>
    protected virtual void OnFocus(bool focused) { }

    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    internal void Attach(SceneObject newOwner)
    {
        if (owner is not null) throw new InvalidOperationException($"{GetType().Name} already belongs to {owner.Name}.");
        owner = newOwner;
    }

    internal void Create()
    {
        if (Created || !Alive) return;
        Created = true;
        PartBinding.Bind(this);
        Guard.Run(OnCreate, Origin("OnCreate"));
    }

    internal void Activate()
    {
        Create();
        if (Running || !enabled || !Alive) return;
        Running = true;
        Scene.Join(this);
        NoteChange();
        Guard.Run(OnEnable, Origin("OnEnable"));
    }

    internal void Deactivate()
    {
        if (!Running) return;
        Running = false;
        Scene.Leave(this);
        NoteChange();
        Guard.Run(OnDisable, Origin("OnDisable"));
    }

    internal void Release()
    {
        if (!Created) return;
        Created = false;
        Guard.Run(OnDestroy, Origin("OnDestroy"));
    }

    internal void StartOnce()
    {
        if (Started || !IsActive) return;
        Started = true;
        Guard.Run(OnStart, Origin("OnStart"));
    }

    internal void Call(FrameCallback callback)
    {
        if (!IsActive) return;
        try
        {
            switch (callback)
            {
                case FrameCallback.FixedStep: OnFixedStep(); break;
                case FrameCallback.Update: OnUpdate(); break;
                case FrameCallback.LateUpdate: OnLateUpdate(); break;
            }
        }
        catch (Exception fault)
        {
            Log.Exception(fault, Origin(callback.ToString()));
        }
    }

    internal void TellRectChanged()
    {
        if (!IsActive) return;
        try
        {
            OnRectChanged();
        }
        catch (Exception fault)
        {
            Log.Exception(fault, Origin("OnRectChanged"));
        }
    }

    internal void TellFocus(bool focused)
    {
        if (IsActive) Guard.Run(() => OnFocus(focused), Origin("OnFocus"));
    }

    /// <summary>Names the callback in the log.</summary>
    protected string Origin(string callback) => $"{owner?.Name}.{GetType().Name}.{callback}";

    /// <summary>What the component shows or wants comes into effect, or ends, while its object stays.</summary>
    private void NoteChange()
    {
        if (!Object.ActiveInHierarchy) return;
        Scene.NoteChange();
        if (this is ILayoutElement or ILayoutController) Layout.MarkDirty(Object);
    }
}

using System.Numerics;

namespace Kestrel.Tidewood.Engine.Scene;

/// <summary>
/// A node of the scene, with a place relative to its parent. Trees are written as trees, with object initialisers;
/// they come alive when they are added below the stage's root.
/// </summary>
public class SceneObject : Behaviour
{
    readonly List<SceneObject> children = [];
    readonly List<Component> components = [];
    bool active = true;
    Vector3 position, scale = Vector3.One;
    Quaternion rotation = Quaternion.Identity;
    Matrix4x4? world;
    Stage? stage;

    public string Name { get; set; } = "";

    public SceneObject? Parent { get; private set; }

    /// <summary>Its place among its parent's children.</summary>
    public int SiblingIndex => Parent?.children.IndexOf(this) ?? 0;

    public IReadOnlyList<SceneObject> Children
    {
        get => children;
        init { foreach (var child in value) Add(child); }
    }

    public IReadOnlyList<Component> Components
    {
        get => components;
        init { foreach (var component in value) Add(component); }
    }

    public sealed override Stage Stage =>
        stage ?? throw new InvalidOperationException($"{Path} isn't on a stage yet: add it below Stage.Root first.");

    /// <summary>False from the moment it is destroyed, also for what is still waiting to be freed.</summary>
    public bool Exists => !IsDestroyed;

    /// <summary>Its own switch; <see cref="Behaviour.IsEnabled"/> tells whether all above it are on as well.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            if (!value) DisableTree();
            else if (Parent is { IsEnabled: true }) EnableTree();
            Parent?.ChildChanged();
        }
    }

    public Vector3 Position
    {
        get => position;
        set { if (position != value) { position = value; Moved(); } }
    }

    public Quaternion Rotation
    {
        get => rotation;
        set { if (rotation != value) { rotation = value; Moved(); } }
    }

    /// <summary>A negative value mirrors.</summary>
    public Vector3 Scale
    {
        get => scale;
        set { if (scale != value) { scale = value; Moved(); } }
    }

    public Matrix4x4 LocalMatrix =>
        Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position);

    public Matrix4x4 WorldMatrix => world ??= Parent is { } parent ? LocalMatrix * parent.WorldMatrix : LocalMatrix;

    public Vector3 WorldPosition => WorldMatrix.Translation;

    /// <summary>For logs: the names from the root down.</summary>
    public string Path => $"{Parent?.Path}/{(Name == "" ? GetType().Name : Name)}";

    public T Add<T>(T child) where T : SceneObject
    {
        Insert(children.Count, child);
        return child;
    }

    public void Insert(int index, SceneObject child)
    {
        if (child.Parent is not null) throw new InvalidOperationException($"{child.Path} has a parent: use MoveTo.");
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        child.Parent = this;
        children.Insert(index, child);
        child.Moved();
        if (stage is not null) child.Join(stage);
        ChildChanged();
        if (IsEnabled && child.Active) child.EnableTree();
    }

    public T Add<T>(T component, bool isOn = true) where T : Component
    {
        component.Object = this;
        component.IsOn = isOn && component.IsOn;
        components.Add(component);
        if (IsEnabled && component.IsOn) component.Enable();
        return component;
    }

    public T GetOrAddComponent<T>() where T : Component, new() =>
        components.OfType<T>().FirstOrDefault() ?? Add(new T());

    /// <summary>Destroys one of its components.</summary>
    public void Remove(Component component)
    {
        if (components.Remove(component)) component.End();
    }

    /// <summary>Changes the parent; the place is kept relative to it, or in the world.</summary>
    public void MoveTo(SceneObject parent, int? index = null, bool keepWorldPlace = false)
    {
        var place = WorldMatrix;
        var before = Parent;
        before?.children.Remove(this);
        Parent = null;
        if (!parent.IsEnabled) DisableTree();
        if (keepWorldPlace && Matrix4x4.Invert(parent.WorldMatrix, out var inverse)
            && Matrix4x4.Decompose(place * inverse, out var newScale, out var newRotation, out var newPosition))
            (scale, rotation, position) = (newScale, newRotation, newPosition);
        parent.Insert(index ?? parent.children.Count, this);
        before?.ChildChanged();
    }

    /// <summary>Removes it from the scene at once; it is freed at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        DisableTree();
        EndTree();
        var parent = Parent;
        parent?.children.Remove(this);
        Parent = null;
        parent?.ChildChanged();
    }

    public void DestroyChildren()
    {
        foreach (var child in children.ToArray()) child.Destroy();
    }

    /// <summary>The first component or object that is a T: on this object, then below it in tree order.</summary>
    public T? Find<T>(bool inactiveToo = false) where T : class => All<T>(inactiveToo).FirstOrDefault();

    public IEnumerable<T> All<T>(bool inactiveToo = false) where T : class
    {
        if (!active && !inactiveToo) yield break;
        if (this is T self) yield return self;
        foreach (var component in components)
            if (component is T match) yield return match;
        foreach (var child in children)
            foreach (var match in child.All<T>(inactiveToo)) yield return match;
    }

    public T? FindAbove<T>() where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
        {
            if (at is T self) return self;
            foreach (var component in at.components)
                if (component is T match) return match;
        }
        return null;
    }

    /// <summary>It, or something above it, has moved since <see cref="WorldMatrix"/> was last read.</summary>
    protected virtual void OnMoved() { }

    /// <summary>A child came, went, or was switched.</summary>
    protected virtual void ChildChanged() { }

    internal virtual void Join(Stage newStage)
    {
        stage = newStage;
        foreach (var child in children) child.Join(newStage);
    }

    internal void EnableTree()
    {
        Enable();
        foreach (var component in components.ToArray())
            if (component.IsOn && IsEnabled) component.Enable();
        foreach (var child in children.ToArray())
            if (child.Active && child.Parent == this && IsEnabled) child.EnableTree();
    }

    void DisableTree()
    {
        if (!IsEnabled) return;
        foreach (var child in children.ToArray()) child.DisableTree();
        foreach (var component in components.ToArray()) component.Disable();
        Disable();
    }

    void EndTree()
    {
        foreach (var child in children.ToArray()) child.EndTree();
        foreach (var component in components.ToArray()) component.End();
        End();
    }

    /// <summary>Stops at objects whose world matrix is already invalid: so are those of their children.</summary>
    void Moved()
    {
        if (world is null) return;
        world = null;
        OnMoved();
        foreach (var child in children) child.Moved();
    }
}

using System.Collections.Concurrent;

namespace Climbrace.Host;

/// <summary>Holds all scene objects and runs their callbacks in frame order.</summary>
internal sealed class World
{
    private readonly List<Component> _updates = [];
    private readonly List<Component> _animations = [];
    private readonly List<Component> _lateUpdates = [];
    private readonly List<Component> _starting = [];
    private readonly List<Component> _enabled = [];
    private readonly List<Component> _disabled = [];
    private readonly Stack<List<Component>> _free = [];
    private readonly List<SceneChange> _changes = [];

    public readonly List<Transform> Roots = [];
    public readonly List<LoadedScene> LoadedScenes = [];
    public readonly List<Routine> Routines = [];
    public readonly List<SceneObject> PendingObjects = [];
    public readonly List<Component> PendingComponents = [];
    public readonly ConcurrentQueue<(string Object, string Method, string Text)> Messages = [];
    public int LastSerial;
    public Action<string>? SceneLoaded;

    /// <summary>Raised before a scene is replaced or unloaded, while its objects still exist.</summary>
    public Action? SceneRemoving;

    public Action<string, Exception>? OnException;

    /// <summary>
    /// The scene that owns roots placed at run time. The active scene would be wrong: it may be a loading screen, which
    /// is unloaded long before the objects created behind it.
    /// </summary>
    public LoadedScene? NewestScene => LoadedScenes.Count > 0 ? LoadedScenes[^1] : null;

    public void Frame()
    {
        ForEachGuarded(_starting, component => component.Start()); // includes components that an OnStart creates
        _starting.Clear();
        UpdateCallbackLists();

        ForEachGuarded(_updates, component => component.Update());
        ForEachGuarded(Routines, routine => routine.Step());
        Routines.RemoveAll(routine => routine.IsDone);
        ForEachGuarded(_animations, component => component.Animate());
        ForEachGuarded(_lateUpdates, component => component.LateUpdate());

        DestroyPending();
        ChangeScenes();
    }

    /// <summary>
    /// Invokes a game callback and passes any exception to <see cref="OnException"/>, so the remaining callbacks still
    /// run.
    /// </summary>
    public static void Guard<T>(T item, Action<T> call) where T : class =>
        Guard(item, static (target, call) => call(target), call);

    public static void Guard<T, TArgument>(T item, Action<T, TArgument> call, TArgument argument) where T : class
    {
        var world = Scenes.World;
        try
        {
            call(item, argument);
        }
        catch (Exception ex) when (world.OnException is not null)
        {
            world.OnException($"{item}", ex);
        }
    }

    private static void ForEachGuarded<T>(List<T> items, Action<T> call) where T : class
    {
        for (int i = 0; i < items.Count; i++)
            Guard(items[i], call);
    }

    /// <summary>
    /// Records that a component was enabled or disabled. The callback lists are updated before the next update pass.
    /// </summary>
    public void OnEnabledChanged(Component component, bool started)
    {
        if (component.IsActiveAndEnabled && !started)
            _starting.Add(component);
        if (component.Callbacks != 0)
            (component.IsActiveAndEnabled ? _enabled : _disabled).Add(component);
    }

    /// <summary>Invokes the action on every active and enabled component.</summary>
    public void Broadcast(Action<Component> call)
    {
        var all = RentList();
        foreach (var root in Roots)
            root.Object.Collect(all, includeInactive: false);
        foreach (var component in all)
            if (component.IsActiveAndEnabled)
                Guard(component, call);
        ReturnList(all);
    }

    public void DeliverMessages()
    {
        while (Messages.TryDequeue(out var message))
            Deliver(message.Object, message.Method, message.Text);
    }

    private static void Deliver(string name, string method, string text)
    {
        if (Scenes.Find(name) is { } receiver)
            Guard(receiver, item => item.SendMessage(method, text));
        else
            Log.Error($"no object {name} for the message {method}");
    }

    public List<Component> RentList() => _free.TryPop(out var list) ? list : [];

    public void ReturnList(List<Component> list)
    {
        list.Clear();
        _free.Push(list);
    }

    private void UpdateCallbackLists()
    {
        if (_disabled.Count > 0)
        {
            foreach (var component in _disabled)
                component.IsListed &= component.IsActiveAndEnabled;
            foreach (var list in (ReadOnlySpan<List<Component>>)[_updates, _animations, _lateUpdates])
                list.RemoveAll(component => !component.IsListed);
            _disabled.Clear();
        }

        foreach (var component in _enabled)
        {
            if (!component.IsActiveAndEnabled || component.IsListed)
                continue;
            component.IsListed = true;
            InsertSorted(_updates, component, Component.FrameCallbacks.Update);
            InsertSorted(_animations, component, Component.FrameCallbacks.Animate);
            InsertSorted(_lateUpdates, component, Component.FrameCallbacks.LateUpdate);
        }
        _enabled.Clear();
    }

    /// <summary>Inserts by creation order, so a re-enabled component gets its old position back.</summary>
    private static void InsertSorted(List<Component> list, Component component, Component.FrameCallbacks callback)
    {
        if ((component.Callbacks & callback) == 0)
            return;
        int index = list.Count;
        while (index > 0 && list[index - 1].Serial > component.Serial)
            index--;
        list.Insert(index, component);
    }

    private void DestroyPending()
    {
        while (PendingObjects.Count + PendingComponents.Count > 0) // a callback may schedule more
        {
            Component[] components = [.. PendingComponents];
            PendingComponents.Clear();
            foreach (var component in components)
            {
                component.Destroy();
                component.Object.Components.Remove(component);
            }

            SceneObject[] items = [.. PendingObjects];
            PendingObjects.Clear();
            foreach (var item in items)
                item.IsDestroying = true;
            SceneObject.SyncActiveState(items); // all are disabled before the first is destroyed
            foreach (var item in items)
            {
                item.Destroy();
                item.Transform.Detach();
            }
        }
    }

    public SceneChange Enqueue(SceneChange change)
    {
        if (change.Replaces)
        {
            _changes.ForEach(dropped => dropped.Progress = 1);
            _changes.Clear();
        }
        _changes.Add(change);
        return change;
    }

    private void ChangeScenes()
    {
        if (_changes.Count == 0)
            return;
        SceneChange[] changes = [.. _changes]; // changes requested meanwhile wait for the next frame
        _changes.Clear();
        foreach (var change in changes)
            Guard(change, Apply);
    }

    private void Apply(SceneChange change)
    {
        change.Progress = 1; // also on failure, so that no routine waits forever
        if (change.Build is null)
        {
            Unload(change.Name);
            return;
        }

        if (change.Roots is null)
        {
            change.Roots = change.Build(); // build first: if this throws, the old scene stays
            if (change.InSteps)
            {
                change.Progress = .5f;
                _changes.Add(change);
                return;
            }
        }
        Activate(change);
    }

    private void Activate(SceneChange change)
    {
        if (change.Replaces)
        {
            Clear(root => true);
            LoadedScenes.Clear();
            HostTime.SceneLoaded();
        }

        var scene = new LoadedScene(change.Name);
        LoadedScenes.Add(scene);
        SceneObject[] roots = [.. change.Roots!.Select(root => root.Object)];
        foreach (var root in roots)
        {
            root.IsPlaced = true;
            root.Scene = scene;
            Roots.Add(root.Transform);
        }
        SceneObject.SyncActiveState(roots); // all are created before the first is enabled
        foreach (var handler in SceneLoaded?.GetInvocationList() ?? [])
            Guard(handler, subscriber => ((Action<string>)subscriber)(change.Name));
    }

    private void Unload(string name)
    {
        if (LoadedScenes.Find(loaded => loaded.Name == name) is not { } scene)
        {
            Log.Error($"the scene {name} cannot be unloaded: it is not loaded");
            return;
        }
        Clear(root => root.Scene == scene);
        LoadedScenes.Remove(scene);
    }

    private void Clear(Func<SceneObject, bool> belongs)
    {
        SceneRemoving?.Invoke();
        foreach (var root in Roots)
            if (!root.Object.IsKept && belongs(root.Object))
                Scenes.Destroy(root.Object);
        DestroyPending();
    }
}

using System.Collections.Concurrent;

namespace Climbrace.Host;

/// <summary>Everything that lives, and the order of a frame.</summary>
internal sealed class World
{
    private readonly List<Component> _updates = [], _animations = [], _lateUpdates = [];
    private readonly List<Component> _starting = [], _enabled = [], _disabled = [];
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
    public Action<string, Exception>? OnException;

    /// <summary>
    /// What is placed in the world at run time goes with this scene. It is not the active one: a loading screen is that,
    /// and leaves long before what was made beneath it.
    /// </summary>
    public LoadedScene? NewestScene => LoadedScenes.Count > 0 ? LoadedScenes[^1] : null;

    public void Frame()
    {
        ForEachGuarded(_starting, component => component.Start()); // those that a start creates start too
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

    /// <summary>Calls back into the game. One fault does not keep the others from their turn.</summary>
    public static void Guard<T>(T item, Action<T> call) where T : class => Guard(item, static (one, call) => call(one), call);

    public static void Guard<T, TWith>(T item, Action<T, TWith> call, TWith with) where T : class
    {
        var world = Scenes.World;
        try
        {
            call(item, with);
        }
        catch (Exception fault) when (world.OnException is not null)
        {
            world.OnException($"{item}", fault);
        }
    }

    private static void ForEachGuarded<T>(List<T> items, Action<T> call) where T : class
    {
        for (int i = 0; i < items.Count; i++)
            Guard(items[i], call);
    }

    /// <summary>A component went on or off. The lists of the frame follow before the next updates.</summary>
    public void OnEnabledChanged(Component component, bool started)
    {
        if (component.IsActiveAndEnabled && !started)
            _starting.Add(component);
        if (component.Callbacks != 0)
            (component.IsActiveAndEnabled ? _enabled : _disabled).Add(component);
    }

    /// <summary>Calls every component that is on.</summary>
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

    /// <summary>By order of creation, also for what was off in between.</summary>
    private static void InsertSorted(List<Component> list, Component component, Component.FrameCallbacks frames)
    {
        if ((component.Callbacks & frames) == 0)
            return;
        int at = list.Count;
        while (at > 0 && list[at - 1].Serial > component.Serial)
            at--;
        list.Insert(at, component);
    }

    private void DestroyPending()
    {
        while (PendingObjects.Count + PendingComponents.Count > 0) // a callback may doom more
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
        SceneChange[] changes = [.. _changes]; // what these ask for waits for the next frame
        _changes.Clear();
        foreach (var change in changes)
            Guard(change, one => Scenes.World.Apply(one));
    }

    private void Apply(SceneChange change)
    {
        change.Progress = 1; // also when it fails, so that nobody waits for ever
        if (change.Build is null)
        {
            Unload(change.Name);
            return;
        }

        if (change.Roots is null)
        {
            change.Roots = change.Build(); // before the old scene goes: it stays when this fails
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
            (root.IsPlaced, root.Scene) = (true, scene);
            Roots.Add(root.Transform);
        }
        SceneObject.SyncActiveState(roots); // all are created before the first is enabled
        foreach (var handler in SceneLoaded?.GetInvocationList() ?? [])
            Guard(handler, one => ((Action<string>)one)(change.Name));
    }

    private void Unload(string name)
    {
        if (LoadedScenes.Find(one => one.Name == name) is not { } scene)
        {
            Log.Error($"the scene {name} is not there to be unloaded");
            return;
        }
        Clear(root => root.Scene == scene);
        LoadedScenes.Remove(scene);
    }

    private void Clear(Func<SceneObject, bool> belongs)
    {
        foreach (var root in Roots)
            if (!root.Object.IsKept && belongs(root.Object))
                Scenes.Destroy(root.Object);
        DestroyPending();
    }
}

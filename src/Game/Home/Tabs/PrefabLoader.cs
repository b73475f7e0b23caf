/*
 * Resolves a constant's name to a resource path, loads the template there and builds the page from
 * it. Callers that ask during a load wait in OnEndLoad, and TriggerCallback answers them together
 * after the page is built or the load has failed; once the page stands, Load answers at once.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Loads a page's template once and builds it under <see cref="Parent"/>.</summary>
public sealed class PrefabLoader : Component
{
    /// <summary>The name of a constant of <see cref="GameConsts.ResourcesPath"/>.</summary>
    public string PrefabPathName = "";

    /// <summary>This node when unset.</summary>
    public Node? Parent;

    private bool _loading;

    public event Action<Node?>? OnEndLoad;

    public Node? Target { get; private set; }
    /// <summary>
    /// Follows the page's life: after the page is destroyed, Load builds it anew.
    /// </summary>
    public bool isLoaded => Target.Alive();

    /// <param name="callback">Receives the page, or null if its template failed to load.</param>
    public void Load(Action<Node?> callback)
    {
        if (isLoaded)
        {
            callback(Target);
            return;
        }

        var path = GameConsts.ResourcesPath.Named(PrefabPathName);
        if (string.IsNullOrEmpty(path))
        {
            LogV2.LogWarning(path == null ? "Cannot find field: " + PrefabPathName : $"Field {PrefabPathName}: is empty.");
            return;
        }

        // Removing first keeps a callback that asks twice during a load from being called twice.
        OnEndLoad -= callback;
        OnEndLoad += callback;
        if (_loading)
        {
            LogV2.Log("PrefabLoader is loading: " + PrefabPathName);
            return;
        }

        _loading = true;
        Resources2.Load_Resources<Template>(path, template => Build(template, path), Fail);
    }

    public void TriggerCallback()
    {
        var callbacks = OnEndLoad;
        // Emptied before the calls, so that a callback which asks again is neither wiped nor
        // called by this round.
        OnEndLoad = null;
        callbacks?.Invoke(Target);
    }

    private void Build(Template? template, string path)
    {
        if (template == null)
        {
            AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("log_null", ["info", path, "placement", "prefabloader"]);
            return;
        }

        if (IsDestroyed) return;
        Target = template.Build(Parent.IfAlive() ?? Node);
        Target.Active = true;
        Node.Active = true;
        _loading = false;
        TriggerCallback();
    }

    private void Fail(string error)
    {
        if (IsDestroyed) return;
        // Reset before the callbacks, so that one of them may try the load again.
        _loading = false;
        TriggerCallback();
        LogV2.LogWarning($"Load prefab {PrefabPathName} error: {error}");
    }
}

using Starlume.Engine;

namespace Starlume;

/// <summary>One instruction from a link, a notification or a button. It is made by <see cref="ActionSystem"/> and run once.</summary>
public interface IAction
{
    void InitData(string json);

    /// <summary>Ends in one of the two callbacks, possibly frames later. Never throws.</summary>
    void Run(Action? onSuccess, Action? onFail);

    /// <summary>A short word for the analytics.</summary>
    string GetDescription();

    /// <summary>Sets where the action came from; see <see cref="ActionFrom"/>.</summary>
    void SetPlacement(string placement);

    string GetID();
}

/// <summary>Base of the actions' parameter records.</summary>
public class ActionData;

/// <summary>The JSON object of an action.</summary>
public sealed class ActionSystemData<T> where T : ActionData
{
    public string? type;
    public T? param;
}

/// <summary>What all actions share: reading the parameters, an id, and the entries in <see cref="ActionSystemLogs"/>.</summary>
public abstract class BaseAction<T> : IAction where T : ActionData
{
    protected string placement = "";
    protected ActionSystemData<T> actionSystemData = new();
    protected string id = "";

    public virtual string GetID() => id;

    public virtual void InitData(string json)
    {
        actionSystemData = JsonMapper.Plain.Read<ActionSystemData<T>>(json);
        if (actionSystemData.param == null) EngineLog.Error("[AS] Cant serialize action data class: " + typeof(T).FullName);
        id = ActionSystem.NextId();
    }

    public virtual void Run(Action? onSuccess, Action? onFail)
    {
        ActionSystemLogs.Log("RunAction: ID" + id);
        var hasEnded = false;
        try
        {
            Execute(actionSystemData.param, () => End(onSuccess, "success"), () => End(onFail, "failed"));
        }
        catch (Exception exception)
        {
            EngineLog.Error($"[AS] error running action {GetType().Name} \n E:{exception.Message}");
            End(onFail, "failed");
        }

        void End(Action? callback, string outcome)
        {
            if (hasEnded) return;
            hasEnded = true;
            Helpers.Callback(callback);
            ActionSystemLogs.Log($"Run {outcome} action ID{id}");
        }
    }

    public virtual string GetDescription() => Description();

    public virtual void SetPlacement(string placement) => this.placement = placement;

    protected abstract void Execute(T? param, Action onSuccess, Action onFail);

    protected abstract string Description();
}

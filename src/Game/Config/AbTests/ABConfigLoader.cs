using Starlume.Engine;

namespace Starlume;

/// <summary>Reads the player's option data of one test into a record, once. One loader serves one test.</summary>
public sealed class ABConfigLoader<T>
    where T : class, new()
{
    private T? currentConfig;

    public T? CurrentConfig => currentConfig;

    /// <summary>The option's record; without an option, or with unreadable data, the given default.</summary>
    public T Init(ABName test, T? defaultConfig = null)
    {
        if (currentConfig != null)
            return currentConfig;
        currentConfig = defaultConfig ?? new T();
        var data = AbtestController.Instance.GetDataOptionAb(test);
        if (data.Length == 0)
            return currentConfig;
        if (JsonMapper.Plain.TryRead(data, out T? read, out _))
            currentConfig = read;
        else
            LogV2.LogError("[Editor] Cannot parse json config: " + test);
        return currentConfig;
    }
}

using System.Collections;

namespace Starlume;

/// <summary>Brings values from somewhere; ends by calling exactly one of its completions.</summary>
public abstract class Fetcher<T, R>
{
    public abstract IEnumerator Fetch(T param, Action<R> onSuccess, Action<Exception> onError);
}

/// <summary>Keeps what a fetcher brought, and falls back to it when the fetcher fails.</summary>
public sealed class Repository<T, R>(Fetcher<T, R> fetcher)
{
    private readonly Dictionary<string, R> _cache = [];

    /// <summary>The next request of any key fetches anew.</summary>
    public bool IsCacheDirty { get; set; }

    public IEnumerator Get(T param, Action<R> onSuccess, Action<Exception> onError)
    {
        var key = param?.ToString() ?? "";
        if (!IsCacheDirty && _cache.TryGetValue(key, out var known))
        {
            onSuccess(known);
            yield break;
        }

        yield return fetcher.Fetch(
            param,
            value =>
            {
                _cache[key] = value;
                IsCacheDirty = false;
                onSuccess(value);
            },
            error =>
            {
                if (_cache.TryGetValue(key, out var older)) onSuccess(older);
                else onError(error);
            });
    }
}

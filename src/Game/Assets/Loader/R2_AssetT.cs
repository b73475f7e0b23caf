/*
 * Adds the typed side to a request: chained setters, a typed result and typed callbacks. The
 * setters go through Configure, which drops a change with a warning once the request has left the
 * queue or when the setter raises an objection, and returns the request either way so that the
 * chain goes on. When loading ends, TriggerOnComplete checks the type of the data, stores it and
 * then runs the callbacks.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A request for an asset of one type. Its setters can be chained; callbacks run on the main thread.</summary>
public sealed class R2_AssetT<T>(string assetId, R2_AssetLocation location) : R2_Asset(assetId, location, typeof(T)) where T : class
{
    private Action<T>? _onCompleteT;

    public T? dataT { get; private set; }

    /// <summary>The caller's dictionary, which receives the result under <see cref="R2_Asset.localId"/>.</summary>
    public Dictionary<string, T>? cacheT { get; private set; }

    public R2_AssetT<T> Set_OnStart(Action? callback) => Configure(() => Callbacks.Add(ref _onStart, callback));
    public R2_AssetT<T> Set_OnComplete(Action<T>? callback) => Configure(() => Callbacks.Add(ref _onCompleteT, callback));
    public R2_AssetT<T> Set_OnError(Action<string>? callback) => Configure(() => Callbacks.Add(ref _onError, callback));
    public R2_AssetT<T> Set_OnProgress(Action<float>? callback) => Configure(() => Callbacks.Add(ref _onProgress, callback));
    /// <summary>
    /// Replaces the earlier value, where the callback setters add to theirs. A cached bundle gets
    /// 1000 on top, so 5 becomes 1005.
    /// </summary>
    public R2_AssetT<T> Set_Priority(int value) => Configure(() => OwnPriority = value);
    /// <summary>
    /// Matters for a request with both Local and Web, which then tries the web first.
    /// </summary>
    public R2_AssetT<T> PreferWebContent() => Configure(() => preferLocalContent = false);

    public R2_AssetT<T> Set_Hash128(Hash128 hash) => Configure(() => hash128 = hash,
        typeT != typeof(AssetBundle) ? "Something wrong, Set_Hash128 only valid for loading AssetBundles from the web!"
        : hash128 != null ? "Something wrong, hash128 already set!" : null);

    public R2_AssetT<T> Set_CustomURL(R2_CustomURL paths) =>
        Configure(() => customURL = paths, customURL != null ? "customURL already set!" : null);

    public R2_AssetT<T> Set_Cache(Dictionary<string, T> cache, string localId) => Configure(() =>
    {
        cacheT = cache;
        this.localId = localId;
    }, cacheT != null ? "CacheT already set!" : null);

    public R2_AssetT<T> Set_TargetTexture(Texture texture) => Configure(() => SetTargetTexture(texture),
        typeT != typeof(Texture) ? $"Set_TargetTexture() is only valid when load Texture2D, currently loading <{typeT}>"
        : tempTex.Alive() ? "Temp Texture has already created! Can not set!" : null);

    public override void TriggerOnComplete(object? data)
    {
        // Null fails this test too, so missing or mismatched data ends as an error and leaves
        // dataT and the caller's dictionary untouched.
        if (data is not T typed)
        {
            TriggerOnError(data == null
                ? "Loaded is null (might because type mismatched)! " + typeT.Name
                : $"Type missmatch! {data} is not of type {typeT.Name}");
            return;
        }

        // Read before the base call, which may change the state that decides whether the typed
        // callbacks run.
        var wasLoading = isProgress;
        dataT = typed;
        // An entry already under this key stays, while dataT still gets the new object.
        if (localId != null) cacheT?.TryAdd(localId, typed);
        base.TriggerOnComplete(typed);
        if (wasLoading) Callbacks.Run(_onCompleteT, typed);
    }

    private R2_AssetT<T> Configure(Action change, string? objection = null)
    {
        if (!CanConfigure()) return this;
        if (objection != null) LogV2.LogWarning(objection);
        else change();
        return this;
    }
}

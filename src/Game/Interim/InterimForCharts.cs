// What the song player and the chart loaders ask of others; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

public abstract class MonoSingleton<T> : SingletonMonoDontDestroy<T>
    where T : Component, new();

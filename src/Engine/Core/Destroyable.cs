using System.Diagnostics.CodeAnalysis;

namespace Starlume.Engine;

/// <summary>Something the world can destroy while others still hold it: nodes, components, textures, sprites, clips.</summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }
}

public static class DestroyableExtensions
{
    /// <summary>True when the reference is set and what it refers to has not been destroyed. Use it in place of a null test.</summary>
    public static bool Alive([NotNullWhen(true)] this IDestroyable? destroyable) => destroyable is { IsDestroyed: false };

    /// <summary>The object itself while it lives, otherwise null, so that `?.` and `??` can follow.</summary>
    public static T? IfAlive<T>(this T? destroyable) where T : class, IDestroyable =>
        destroyable is { IsDestroyed: false } ? destroyable : null;
}
